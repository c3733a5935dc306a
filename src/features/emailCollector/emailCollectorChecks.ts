import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class EmailCollectorAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.EmailCollector];
}

export class EmailCollectorReadyController extends featureGate({
  all: [FeatureType.EmailCollector],
  assets: EmailCollectorAssetsChecker,
}) {}

export class EmailCollectorExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.EmailCollector,
  feature: 'Email Collector',
}) {}
