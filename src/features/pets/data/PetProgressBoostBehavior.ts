import { inject } from '#core/di/inject';
import { SkuId } from '#framework/enums/SkuId';
import { RewardBehaviorBase } from '../../common/rewards/behaviors/rewardBehaviors';
import { IPetDataProvider } from './PetClubProgressProvider';

/** Each treat counts more for a while. */
export class PetProgressBoostBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.PetProgressBoost];
  private readonly petDataProvider = inject.lazy(IPetDataProvider);

  proceedReward() {
    return this.petDataProvider().refreshAsync();
  }
}
