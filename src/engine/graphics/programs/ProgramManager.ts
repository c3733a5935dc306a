import type { IGraphicsDevice } from '../IGraphicsDevice';
import { ResourceManager } from '../ResourceManager';
import type { AbstractProgramFactory } from './AbstractProgramFactory';
import type { IProgram } from './IProgram';
import { ProgramDescription } from './ProgramDescription';

/** Makes each variant of a program at its first use. A type that the factory does not know gives no program. */
export class ProgramManager extends ResourceManager<ProgramDescription, IProgram | undefined> {
  private readonly wanted = new ProgramDescription();

  constructor(
    graphicsDevice: IGraphicsDevice,
    readonly programFactory: AbstractProgramFactory,
  ) {
    super(graphicsDevice);
  }

  getResource2(type: number, defines: number, userDefines: number) {
    this.wanted.type = type;
    this.wanted.defines = defines;
    this.wanted.userDefines = userDefines;
    return this.getResource(this.wanted);
  }

  protected createResource({ type, defines, userDefines }: ProgramDescription) {
    return this.programFactory.createProgram(this.graphicsDevice, type, defines, userDefines);
  }
}
