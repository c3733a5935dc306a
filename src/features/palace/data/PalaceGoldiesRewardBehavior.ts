import { inject } from '#core/di/inject';
import { SkuId } from '#framework/enums/SkuId';
import { RewardBehaviorBase } from '../../common/rewards/behaviors/rewardBehaviors';
import { IPalaceStarsBalanceDataService } from './PalaceStarsBalanceDataService';

/** Stars that were won or bought elsewhere. */
export class PalaceGoldiesRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.PalaceGoldies];
  private readonly stars = inject.lazy(IPalaceStarsBalanceDataService);

  async proceedReward() {
    await this.stars().refreshAsync();
  }
}
