import { enumOf, int, string } from '#core/records/fields';
import { RoomType, RoomTypeTools } from '../../enums/RoomType';

/** One machine of the lobby. */
export class GameSubType {
  gameTypeId = 0;
  /** The machine's id. */
  gameSubTypeId = 0;
  gameSubTypeName = string();
  /** The level from which it may be played. */
  levelTypeId = 0;
  upcomming = false;
  newGame = false;
  maintenanceMode = false;
  featureGame = false;
  /** Its place in its room. */
  index = 0;
  readyForUnlockByMoney = false;
  roomType = enumOf(RoomTypeTools, RoomType.Lobby);
  roomId = 0;
  developerMode = false;
  minAppVersion = string();
  additionalFeatureEnabled = false;
  tallIconEnabled = false;
  assetId = 0;
  vipEnabled = false;
  customLabelEnabled = false;
  customLabelAssetId = int();
}

/** The `roomId` of the machines that stand in no special room. */
export const LOBBY_ROOM_ID = 1;
