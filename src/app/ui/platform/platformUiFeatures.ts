import type { IPlatformUiFeatures } from './IPlatformUiFeatures';

export class PlatformUiFeaturesBase implements IPlatformUiFeatures {
  readonly isRateUsEnabled: boolean = false;
  readonly isRemoteRateUsEnabled: boolean = true;
  readonly vipXpPromotionEnabled: boolean = false;
  readonly vipSecretStoreEnabled: boolean = false;
}
export class PlatformUiFeaturesVip extends PlatformUiFeaturesBase {
  override readonly vipXpPromotionEnabled = true;
}
export class SecretStorePlatformUiFeatures extends PlatformUiFeaturesBase {
  override readonly vipSecretStoreEnabled = true;
}
