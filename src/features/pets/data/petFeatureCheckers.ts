import { inject } from '#core/di/inject';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { FeatureType } from '#framework/enums/FeatureType';
import type { RemoteAssetsSilentMode } from '#framework/enums/RemoteAssetsSilentMode';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { IPetFeatureAndAssetsChecker } from '../../common/inApp/inAppServices';

export class PetFeaturesChecker {
  /** The pets are on when any of these is. */
  private static readonly FEATURE_TYPES: readonly FeatureType[] = [FeatureType.PetFeature];
  protected readonly featuresChecker = inject(IFeaturesChecker);

  isEnabled(feature: FeatureType): boolean {
    return this.featuresChecker.isEnabled(feature);
  }

  isEnabledAny(features: readonly FeatureType[]): boolean {
    return this.featuresChecker.isEnabledAny(features);
  }

  isEnabledAll(features: readonly FeatureType[] = []): boolean {
    return this.featuresChecker.isEnabledAll(features);
  }

  isFeatureEnabled(): boolean {
    return this.isEnabledAny(PetFeaturesChecker.FEATURE_TYPES);
  }

  /** Asks the server whether these are on now. */
  async getFeatureStatusesAsync(features: readonly FeatureType[] = []): Promise<void> {
    await this.featuresChecker.getFeatureStatusesAsync(features);
  }
}
export { PetFeaturesChecker as IPetFeaturesChecker };

export class PetAccessoriesFeatureChecker extends PetFeaturesChecker {
  override isFeatureEnabled() {
    return (
      super.isFeatureEnabled() && this.isEnabledAll([FeatureType.PetAccessory, FeatureType.PetAccessoryPaymentPage])
    );
  }
}
export { PetAccessoriesFeatureChecker as IPetAccessoriesFeatureChecker };

export class PetFeatureAndAssetsChecker implements IPetFeatureAndAssetsChecker {
  private readonly commander = inject(IRemoteAssetsCommander);

  get isAssetsDownloaded() {
    return this.commander.isDownloaded(RemoteAssetsType.BorinPet);
  }

  isAssetsAvailable(silentMode: RemoteAssetsSilentMode) {
    return this.commander.isAvailable(RemoteAssetsType.BorinPet, silentMode);
  }
}
