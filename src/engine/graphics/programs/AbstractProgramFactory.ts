import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { IProgram } from './IProgram';

export type ProgramClass = new (device: IGraphicsDevice, defines: number, userDefines: number) => IProgram;

export abstract class AbstractProgramFactory {
  /** The linked program; none for a type without a registered class. */
  abstract createProgram(
    device: IGraphicsDevice,
    programType: number,
    defines: number,
    userDefines: number,
  ): IProgram | undefined;
  abstract registerProgram(programType: number, creator: ProgramClass): void;
}
