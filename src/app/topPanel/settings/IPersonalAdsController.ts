import { service } from '#core/di/service';
import type { TailoredAdsConsentStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';

/** Keeps the player's consent to personal advertisements, on the platforms that ask for it. */
export interface IPersonalAdsController {
  getConsentStatusAsync(): Promise<TailoredAdsConsentStatus | undefined>;
  setConsentAsync(former: TailoredAdsConsentStatus, isAccepted: boolean): Promise<void>;
}
export const IPersonalAdsController = service<IPersonalAdsController>('IPersonalAdsController');
