export enum RoomName {
  None,
  Lobby,
  Golden,
  HighLimitRoom,
  AllMine,
  Xmas3,
  Xmas4,
}
