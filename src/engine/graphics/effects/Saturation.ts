import type { IDeviceContext } from '../IDeviceContext';
import { LUMINANCE_WEIGHTS } from '../math/colorTransforms';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

export class Saturation extends Effect {
  static override readonly INT_TYPE = effectKinds.saturationIntType;
  static override readonly INTERFACE_MASK = effectKinds.saturationInterface;
  static readonly R_WEIGHT = LUMINANCE_WEIGHTS[0];
  static readonly G_WEIGHT = LUMINANCE_WEIGHTS[1];
  static readonly B_WEIGHT = LUMINANCE_WEIGHTS[2];

  /** 0 gives shades of grey, 1 changes nothing. */
  saturationScale = 1;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(context, ProgramType.SATURATION, defines, userDefines, this.saturationScale);
  }

  equals(other: Effect): boolean {
    return other instanceof Saturation && other.saturationScale === this.saturationScale;
  }
}
