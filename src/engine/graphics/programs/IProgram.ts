export type { GlProgram as IProgram } from '../webgl/programs/GlProgram';
