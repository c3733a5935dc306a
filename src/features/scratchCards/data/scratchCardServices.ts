import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class ScratchCardAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.ScratchCard];
}
export class ScratchCardGate extends featureGate({ assets: ScratchCardAssetsChecker }) {}

export class ScratchCardExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.ScratchCardsPopup,
  feature: 'Scratch Card',
}) {}
