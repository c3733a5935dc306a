import { inject } from '#core/di/inject';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { VipCenterGroupType } from '../VipCenterOpenParams';

export class VipCenterGate extends featureGate({ any: [FeatureType.VipCenter, FeatureType.NewsFeed] }) {}

export class VipCenterFeatureChecker {
  private readonly features = inject(IFeaturesChecker);

  get isNewsFeedEnabled() {
    return this.features.isEnabled(FeatureType.NewsFeed);
  }

  get isVipCenterEnabledOnly() {
    return this.isVipClubEnabled && !this.isNewsFeedEnabled;
  }

  get isNewsFeedEnabledOnly() {
    return this.isNewsFeedEnabled && !this.isVipClubEnabled;
  }

  get hasTabs() {
    return this.isNewsFeedEnabled && this.isVipClubEnabled;
  }

  get defaultGroupType() {
    return this.isVipClubEnabled ? VipCenterGroupType.VipCenter : VipCenterGroupType.NewsFeed;
  }

  get isNewsFeedAutoscrollingDuringLoginEnabled() {
    return this.features.isEnabled(FeatureType.NewsFeedDuringLogin);
  }

  private get isVipClubEnabled() {
    return this.features.isEnabled(FeatureType.VipCenter);
  }
}
export { VipCenterFeatureChecker as IVipCenterFeatureChecker };
