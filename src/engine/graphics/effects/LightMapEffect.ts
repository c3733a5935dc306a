import type { IDeviceContext } from '../IDeviceContext';
import { MathHelper } from '../math/MathHelper';
import { LightMapParameters } from '../programs/programData';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';

/** Draws a spot of light as far as its rays come, which the context's first texture tells. */
export class LightMapEffect extends Effect {
  readonly parameters = new LightMapParameters();
  /** Over how many rays to either side the edges of shadows are softened: 3 at most. */
  radius = 3;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    const ownDefines = (1 << MathHelper.clamp(this.radius, 0, 3)) - 1;
    return this.beginProgram(context, ProgramType.LIGHT_MAP, defines, ownDefines | userDefines, this.parameters);
  }

  equals(other: Effect): boolean {
    return other === this;
  }
}
