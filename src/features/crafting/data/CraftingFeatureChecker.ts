import { inject } from '#core/di/inject';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import type { ICraftingFeatureChecker } from '../../common/benefits/benefitSources';
import { ICraftingDataProvider } from './CraftingDataProvider';

export class CraftingAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.Crafting];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Crafting;
}

export class CraftingScreenAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Crafting;
}
/** Whether the screen can open. Each page brings its own part of the package, so nobody waits for all of it. */
export class CraftingScreenGate extends featureGate({
  all: [FeatureType.Crafting],
  assets: CraftingScreenAssetsChecker,
}) {}

/** The switches, the assets and the state of crafting. */
export class CraftingFeatureChecker
  extends featureGate({ all: [FeatureType.Crafting], assets: CraftingAssetsChecker })
  implements ICraftingFeatureChecker
{
  private readonly getDataProvider = inject.lazy(ICraftingDataProvider);

  get isFeatureEnabledAndReady() {
    return this.isFeatureReady;
  }

  get isAssetsReady() {
    return this.isFeatureAssetsReady;
  }

  /** Whether crafting may open without a press of the player: not before the player's trucks are known. */
  get isForceOpen() {
    return this.isFeatureReady && this.isFeatureEnabledWithState();
  }

  get isTipJarEnabled() {
    return this.featuresChecker.isEnabled(FeatureType.CraftingTipJarFeature);
  }

  get isCoinsMultiplierEnabled() {
    return this.getDataProvider().coinsMultiplier > 1;
  }

  get isPaymentPageEnabled() {
    return this.featuresChecker.isEnabled(FeatureType.CraftingPaymentPage);
  }

  isFeatureEnabledWithState() {
    return this.isFeatureEnabled && this.getDataProvider().isStateKnown;
  }
}
