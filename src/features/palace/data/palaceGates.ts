import { inject } from '#core/di/inject';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IPalaceDynamicAssetsProvider } from './PalaceDynamicAssetsProvider';

export class PalaceAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.Palace, RemoteAssetsType.UnifiedBenefitIcons];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Palace;
}

export class PalaceGate extends featureGate({ all: [FeatureType.Palace], assets: PalaceAssetsChecker }) {}

/** The leaves can rest for a while, as the server's settings tell. */
export class PalaceLeavesAvailabilityService {
  private readonly createAssets = inject.factory(IPalaceDynamicAssetsProvider);

  async areLeavesAvailable(): Promise<boolean> {
    const assets = this.createAssets();
    try {
      return (await assets.getDynamicSettingValue('LeavesAvailable')) === 'true';
    } finally {
      assets.dispose();
    }
  }
}
export { PalaceLeavesAvailabilityService as IPalaceLeavesAvailabilityService };
