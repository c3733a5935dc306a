import { enumTools } from '#core/records/enumTools';
import { json, string } from '#core/records/fields';

export enum TailoredAdsStatus {
  Unknown,
  Accepted,
  Declined,
}
export const TailoredAdsStatusTools = enumTools('TailoredAdsStatus', TailoredAdsStatus);

/** Whether the player has agreed to personal advertisements. */
export class TailoredAdsConsentStatus {
  userId = 0;
  configId = json();
  assetId = json();
  status = string();
  lastAcceptedTs = json();

  get adsStatus(): TailoredAdsStatus {
    return TailoredAdsStatusTools.fromText(this.status ?? '', TailoredAdsStatus.Unknown);
  }
}
