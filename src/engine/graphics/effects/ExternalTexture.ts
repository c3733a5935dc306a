import { DefaultDefines } from '../programs/programDefines';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Reads a picture that the phone's video decoder owns. */
export class ExternalTexture extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.externalTextureIntType;
  static override readonly INTERFACE_MASK = effectKinds.externalTextureInterface;

  prepare() {
    return DefaultDefines.EXTERNALTEXTURING;
  }

  equals(other: Effect) {
    return other instanceof ExternalTexture;
  }
}
