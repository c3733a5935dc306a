import type { IPersonalAdsController } from '#app/topPanel/settings/IPersonalAdsController';
import { inject } from '#core/di/inject';
import { type TailoredAdsConsentStatus, TailoredAdsStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';
import { ITailoredAdsService } from './TailoredAdsService';

/** The consent with the types that the client works with; the server's record leaves them open. */
export class TailoredAdsState {
  constructor(
    readonly configId = 0,
    readonly assetId = 0,
    readonly adsStatus = TailoredAdsStatus.Unknown,
    readonly lastAcceptedTs = 0,
  ) {}

  static fromConsent({ configId, assetId, adsStatus, lastAcceptedTs }: TailoredAdsConsentStatus) {
    return new TailoredAdsState(Number(configId) || 0, Number(assetId) || 0, adsStatus, Number(lastAcceptedTs) || 0);
  }
}

/** Serves the switch for personal advertisements in the settings. */
export class PersonalAdsController implements IPersonalAdsController {
  private readonly service = inject(ITailoredAdsService);

  getConsentStatusAsync() {
    return this.service.getStatusAsync();
  }
  setConsentAsync(former: TailoredAdsConsentStatus, isAccepted: boolean) {
    const status = isAccepted ? TailoredAdsStatus.Accepted : TailoredAdsStatus.Declined;
    return this.service.setStatusAsync(TailoredAdsState.fromConsent(former).configId, status);
  }
}
