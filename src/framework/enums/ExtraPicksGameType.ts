import { enumTools } from '#core/records/enumTools';

/** Games with extra picks. Each game adds its own member. */
export enum ExtraPicksGameType {
  None,
  XBlast,
}
export const ExtraPicksGameTypeTools = enumTools('ExtraPicksGameType', ExtraPicksGameType);
