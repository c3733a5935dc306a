import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureAssetsReadyControllerBase } from '#framework/assets/FeatureAssetsReadyControllerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class GameRoomAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.GameRoom,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.UnifiedBenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.GameRoom;
}

export class GameRoomFeatureAssetsReadyController extends FeatureAssetsReadyControllerBase {}

export class GameRoomFeatureReadyController extends featureGate({
  all: [FeatureType.GameRoom],
  assets: GameRoomAssetsChecker,
}) {}
export { GameRoomFeatureReadyController as IGameRoomFeatureReadyController };
