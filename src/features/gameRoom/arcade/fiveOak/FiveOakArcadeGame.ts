import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureLoadingEventType } from '#framework/enums/FeatureLoadingEventType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { arcadeFeaturesChecker } from '../ArcadeFeaturesChecker';
import { arcadeGame } from '../ArcadeGameBase';
import { ArcadeGameIds } from '../arcadeServices';

export class FiveOakExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.FiveOak,
  feature: 'Five of a Kind',
}) {}

export class FiveOakAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.FiveOak];
}
export class FiveOakFeaturesChecker extends arcadeFeaturesChecker({
  all: [FeatureType.FiveOakFeature],
  maintenance: [FeatureType.FiveOakMaintenance],
  assets: FiveOakAssetsChecker,
}) {}

export class FiveOakArcadeGame extends arcadeGame({
  gameId: ArcadeGameIds.FIVE_OFA_KIND,
  loadingEvent: FeatureLoadingEventType.FiveOak,
  checker: FiveOakFeaturesChecker,
  errors: FiveOakExceptionHandler,
  load: async () => {
    const [{ FiveOakModule: module }, { FiveOakGameController: controller }] = await Promise.all([
      import('./scoped/FiveOakModule'),
      import('./FiveOakGameController'),
    ]);
    return { module, controller };
  },
}) {}
