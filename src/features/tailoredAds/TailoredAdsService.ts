import { inject } from '#core/di/inject';
import type { TailoredAdsStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';
import { TailoredAdsApi } from './TailoredAdsApi';

export class TailoredAdsService {
  private readonly tailoredAdsApi = inject(TailoredAdsApi);

  getStatusAsync() {
    return this.tailoredAdsApi.getStatusAsync();
  }

  setStatusAsync(configId: number, status: TailoredAdsStatus) {
    return this.tailoredAdsApi.setStatusAsync(configId, status);
  }
}
export { TailoredAdsService as ITailoredAdsService };
