import { ValueRecord } from '#core/records/ValueRecord';
import { RoomType } from '#framework/enums/RoomType';
import { RoomName } from '../../stages/params/RoomName';
import type { LobbyRoomBuilder } from './LobbyRoomBuilder';

export class LobbyRoomInfo extends ValueRecord {
  constructor(
    public name = RoomName.None,
    public type = RoomType.Lobby,
    public id = 0,
    public builder?: LobbyRoomBuilder,
  ) {
    super();
  }
}
