import { RoomName } from '../../stages/params/RoomName';

/** Which room the lobby shows, for those who do not know its screen. */
export class CurrentRoomObservationService {
  private room = RoomName.Lobby;

  get currentRoom() {
    return this.room;
  }

  setCurrentRoomAsLobby() {
    this.room = RoomName.Lobby;
  }

  setCurrentRoomAsHighLimit() {
    this.room = RoomName.HighLimitRoom;
  }

  setCurrentRoomAsGoldenRoom() {
    this.room = RoomName.Golden;
  }
}
