import { enumTools } from '#core/records/enumTools';

/** Games with a bar. Each game adds its own member. */
export enum BoardGameType {
  None = 0,
  XBlast = 1,
  DragonRun = 2,
  MemoryBoard = 3,
  TreasureHunt = 4,
  Maze = 5,
}
export const BoardGameTypeTools = enumTools('BoardGameType', BoardGameType);
