import { ILifetimeScopeFactory } from '#app/ui/controllers/ILifetimeScopeFactory';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class HatchingGiftsAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.HatchingGifts,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.UnifiedBenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.HatchingGifts;
}

export class HatchingGiftsReadyController extends featureGate({
  all: [FeatureType.HatchingGifts],
  assets: HatchingGiftsAssetsChecker,
}) {}

export class HatchingGiftsExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.HatchingGifts,
  feature: 'Hatching gifts',
}) {}

export class HatchingGiftsDynamicAssetsInfo extends dynamicAssetsInfo(DynamicAssetType.HatchingGifts, {
  HatchingGifts: [DynamicAssetStructureType.HatchingGiftsMandatory, DynamicAssetStructureType.HatchingGifts],
}) {}

export class HatchingGiftsLifetimeScopeProvider {
  private readonly lifetimeScopeFactory = inject(ILifetimeScopeFactory);

  /** Opens a scope for the feature's screens, whose code loads with it. The caller disposes it. */
  async getCurrentLifeTimeScope() {
    const { HatchingGiftsScopeModule } = await import('./scoped/HatchingGiftsScopeModule');
    return this.lifetimeScopeFactory.getCustomLifeTimeScope(HatchingGiftsScopeModule, '');
  }
}
