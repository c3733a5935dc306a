import { enumTools } from '#core/records/enumTools';

/** Rooms of the lobby. */
export enum RoomType {
  Lobby = 0,
  GoldenRoom = 1,
  HighLimit = 2,
  AdventureQuest = 3,
}
export const RoomTypeTools = enumTools('RoomType', RoomType);
