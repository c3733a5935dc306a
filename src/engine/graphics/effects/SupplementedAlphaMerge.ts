import { DefaultDefines, ProgramType } from '../programs/programDefines';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Serves a texture, not premultiplied, that holds its alpha as a grey picture to the right of its colours. */
export class SupplementedAlphaMerge extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.supplementedAlphaMergeIntType;
  static override readonly INTERFACE_MASK = effectKinds.supplementedAlphaMergeInterface;

  alphaXCordOffset = 0.5;
  protected override readonly programType = ProgramType.SUPPLEMENTED;

  override get data() {
    return this.alphaXCordOffset;
  }

  prepare() {
    return DefaultDefines.SUPPLEMENTED_ALPHA;
  }

  equals(other: Effect): boolean {
    return other instanceof SupplementedAlphaMerge && other.alphaXCordOffset === this.alphaXCordOffset;
  }
}
