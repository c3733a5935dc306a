import { enumTools } from '#core/records/enumTools';

/** Rooms of the lobby. */
export enum RoomType {
  Lobby,
  GoldenRoom,
  HighLimit,
  AdventureQuest,
}
export const RoomTypeTools = enumTools('RoomType', RoomType);
