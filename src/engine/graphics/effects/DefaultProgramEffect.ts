import type { IDeviceContext } from '../IDeviceContext';
import type { DefaultProgramData } from '../programs/programData';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';

/** An effect that is a few switches of the default program, so that a joint effect can be made of several. */
export abstract class DefaultProgramEffect extends Effect {
  protected readonly programType: ProgramType = ProgramType.DEFAULT;

  /** What the switches read; valid after `prepare`. */
  get data(): DefaultProgramData | number | undefined {
    return undefined;
  }

  /** Requests its textures and gives its user defines. */
  abstract prepare(context: IDeviceContext): number;

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    const ownDefines = this.prepare(context);
    return this.beginProgram(context, this.programType, defines, ownDefines | userDefines, this.data);
  }
}
