import { inject } from '#core/di/inject';
import { IVipCenterFeatureChecker } from '../data/VipCenterFeatureChecker';
import { VipCenterIdomooItemModel } from '../data/vipCenterItems';
import { IdomooAssetConfigProvider } from './IdomooAssetConfigProvider';
import { IdomooService } from './IdomooService';

/** Lists the campaigns of the player as items of the VIP centre. */
export class IdomooDataProvider {
  private readonly service = inject(IdomooService);
  private readonly assets = inject(IdomooAssetConfigProvider);
  private readonly vipCenterFeatureChecker = inject(IVipCenterFeatureChecker);
  private items: readonly VipCenterIdomooItemModel[] = [];

  async getIdomooItemsAsync() {
    const campaigns = await this.service.getCampaignsAsync();
    if (!campaigns?.length) return undefined;
    const config = await this.assets.getIdomooAssetConfigAsync();
    const { defaultGroupType } = this.vipCenterFeatureChecker;
    this.items = campaigns.map(
      (campaign) => new VipCenterIdomooItemModel(campaign, defaultGroupType, config?.invitation ?? ''),
    );
    return this.items;
  }

  findItem(campaignId: string) {
    return this.items.find((item) => item.campaignId === campaignId);
  }
}
export { IdomooDataProvider as IIdomooDataProvider };
