import { enumTools } from '#core/records/enumTools';

/** Games with a bar. Each game adds its own member. */
export enum BoardGameType {
  None,
  XBlast,
  DragonRun,
  MemoryBoard,
  TreasureHunt,
  Maze,
}
export const BoardGameTypeTools = enumTools('BoardGameType', BoardGameType);
