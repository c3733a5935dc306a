import type { IDeviceContext } from '../IDeviceContext';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

export class Brightness extends Effect {
  static override readonly INT_TYPE = effectKinds.brightnessIntType;
  static override readonly INTERFACE_MASK = effectKinds.brightnessInterface;

  /** Added to each channel: -1 gives black, 1 white. */
  brightnessFactor = 0;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(context, ProgramType.BRIGHTNESS, defines, userDefines, this.brightnessFactor);
  }

  equals(other: Effect): boolean {
    return other instanceof Brightness && other.brightnessFactor === this.brightnessFactor;
  }
}
