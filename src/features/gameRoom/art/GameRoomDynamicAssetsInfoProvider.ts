import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';

const { GameRoomMandatory, GameRoom } = DynamicAssetStructureType;

export class GameRoomDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.GameRoom, {
  GameRoom: [GameRoomMandatory, GameRoom],
  GameRoomMiniGamesIcons: [GameRoom],
}) {}
