import { inject } from '#core/di/inject';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class PaymentRecoveryAwaiterConfig {
  text = 'Waiting for the store';
  /** The milliseconds until the waiting screen shows. */
  delay = 200;
}

export class PaymentRecoveryAwaiterAssetsProvider {
  readonly assetKey = DynamicAssetKey.PaymentRecoveryAwaiter;
  private readonly dynamicAssetsService = inject(IDynamicAssetsService);

  tryPreloadAssetsAsync() {
    return this.dynamicAssetsService.tryPreloadAssetsAsync([this.assetKey], true);
  }

  getAssetConfigAsync() {
    return this.dynamicAssetsService.getObjectAssetWithCache(PaymentRecoveryAwaiterConfig, this.assetKey, 'config');
  }
}
