import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { PetClaimedReward } from '#framework/api/pets/petRecords';
import { IPetDataProvider } from '../../data/PetClubProgressProvider';
import { PetRewardLanePredicates, type PetClaimedRewardsCheckParams } from './petRewardModels';

/** Finds the prizes that the pass has paid afterwards, since the player had passed their milestones without it. */
export class PetClaimedRewardsController extends UiController<readonly PetClaimedReward[]> {
  private readonly provider = inject(IPetDataProvider);

  constructor(protected readonly params: PetClaimedRewardsCheckParams) {
    super();
  }

  protected override async onStartAsync() {
    if (!this.params.gamePassActive) return [];
    const claimed = await this.provider.getClaimedRewardsV3Async(this.stopToken);
    return (claimed?.rewards ?? []).filter(PetRewardLanePredicates.isSweetPassRewardPredicate);
  }
}
