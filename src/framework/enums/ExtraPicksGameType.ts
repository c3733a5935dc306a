import { enumTools } from '#core/records/enumTools';

/** Games with extra picks. Each has the text of its `BoardGameType`. */
export enum ExtraPicksGameType {
  None,
  XBlast,
  DragonRun,
  MemoryBoard,
  TreasureHunt,
  Maze,
}
export const ExtraPicksGameTypeTools = enumTools('ExtraPicksGameType', ExtraPicksGameType);
