import { service } from '#core/di/service';

/** What the screens offer on this platform. */
export interface IPlatformUiFeatures {
  readonly isRateUsEnabled: boolean;
  readonly isRemoteRateUsEnabled: boolean;
  readonly vipXpPromotionEnabled: boolean;
  readonly vipSecretStoreEnabled: boolean;
}
export const IPlatformUiFeatures = service<IPlatformUiFeatures>('IPlatformUiFeatures');
