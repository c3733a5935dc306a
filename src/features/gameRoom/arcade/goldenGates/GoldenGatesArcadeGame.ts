import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureLoadingEventType } from '#framework/enums/FeatureLoadingEventType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { arcadeFeaturesChecker } from '../ArcadeFeaturesChecker';
import { arcadeGame } from '../ArcadeGameBase';
import { ArcadeGameIds } from '../arcadeServices';

export class GoldenGatesExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.GoldenGates,
  feature: 'Golden Gates',
}) {}

export class GoldenGatesAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.DodadeVuzedez];
}
export class GoldenGatesFeaturesChecker extends arcadeFeaturesChecker({
  all: [FeatureType.GoldenGatesFeature],
  maintenance: [FeatureType.GoldenGatesMaintenance],
  assets: GoldenGatesAssetsChecker,
}) {}

export class GoldenGatesArcadeGame extends arcadeGame({
  gameId: ArcadeGameIds.GOLDEN_GATES,
  loadingEvent: FeatureLoadingEventType.GoldenGates,
  checker: GoldenGatesFeaturesChecker,
  errors: GoldenGatesExceptionHandler,
  load: async () => {
    const [{ GoldenGatesModule: module }, { GoldenGatesGameController: controller }] = await Promise.all([
      import('./scoped/GoldenGatesModule'),
      import('./GoldenGatesGameController'),
    ]);
    return { module, controller };
  },
}) {}
