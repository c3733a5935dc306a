import { get, nothing, orNone, post, restApi } from '#framework/api/pipeline/restApi';
import {
  TailoredAdsConsentStatus,
  type TailoredAdsStatus,
  TailoredAdsStatusTools,
} from '#framework/api/tailoredAds/TailoredAdsConsentStatus';

export class TailoredAdsApi extends restApi('TailoredAds', {
  getStatusAsync: orNone(get('status', TailoredAdsConsentStatus)),
  setStatusAsync: post('set-status', nothing, (configId: number, status: TailoredAdsStatus) => ({
    configId,
    status: TailoredAdsStatusTools.toText(status),
  })),
}) {}
