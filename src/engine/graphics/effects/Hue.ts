import type { IDeviceContext } from '../IDeviceContext';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

export class Hue extends Effect {
  static override readonly INT_TYPE = effectKinds.hueIntType;
  static override readonly INTERFACE_MASK = effectKinds.hueInterface;

  /** This is in degrees. */
  hueAngle = 0;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(context, ProgramType.HUE, defines, userDefines, this.hueAngle);
  }
  equals(other: Effect): boolean {
    return other instanceof Hue && other.hueAngle === this.hueAngle;
  }
}
