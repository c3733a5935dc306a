import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class MiniSlotErrorLogger extends exceptionHandler({
  type: GameErrorsEventType.MiniSlot,
  feature: 'Daily Spin',
}) {}

export class MiniSlotAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.POG];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.MiniSlot;
}

export class MiniSlotGate extends featureGate({ assets: MiniSlotAssetsChecker }) {}
