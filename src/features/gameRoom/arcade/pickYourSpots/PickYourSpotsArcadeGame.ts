import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureLoadingEventType } from '#framework/enums/FeatureLoadingEventType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { arcadeFeaturesChecker } from '../ArcadeFeaturesChecker';
import { arcadeGame } from '../ArcadeGameBase';
import { ArcadeGameIds } from '../arcadeServices';

export class PickYourSpotsExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.PickYourSpots,
  feature: 'Pick Your Spots',
}) {}

export class PickYourSpotsAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.PickYourSpots];
}
export class PickYourSpotsFeaturesChecker extends arcadeFeaturesChecker({
  all: [FeatureType.PickYourSpotsFeature],
  maintenance: [FeatureType.PickYourSpotsMaintenance],
  assets: PickYourSpotsAssetsChecker,
}) {}

export class PickYourSpotsArcadeGame extends arcadeGame({
  gameId: ArcadeGameIds.PICK_YOUR_SPOTS,
  loadingEvent: FeatureLoadingEventType.PickYourSpots,
  checker: PickYourSpotsFeaturesChecker,
  errors: PickYourSpotsExceptionHandler,
  load: async () => {
    const [{ PickYourSpotsModule: module }, { PickYourSpotsGameController: controller }] = await Promise.all([
      import('./scoped/PickYourSpotsModule'),
      import('./PickYourSpotsGameController'),
    ]);
    return { module, controller };
  },
}) {}
