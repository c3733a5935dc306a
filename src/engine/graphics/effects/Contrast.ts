import type { IDeviceContext } from '../IDeviceContext';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

export class Contrast extends Effect {
  static override readonly INT_TYPE = effectKinds.contrastIntType;
  static override readonly INTERFACE_MASK = effectKinds.contrastInterface;

  /** 0 gives a flat grey, 1 changes nothing. */
  contrastScale = 1;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(context, ProgramType.CONTRAST, defines, userDefines, this.contrastScale);
  }

  equals(other: Effect): boolean {
    return other instanceof Contrast && other.contrastScale === this.contrastScale;
  }
}
