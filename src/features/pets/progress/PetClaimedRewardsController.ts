import { UiController } from '#app/ui/controllers/UiController';
import type { PetClaimedRewardsCheckParams } from './petRewardModels';

/** Shows the prizes that the player was not shown when they were won. */
export class PetClaimedRewardsController extends UiController {
  constructor(protected readonly params: PetClaimedRewardsCheckParams) {
    super();
  }
  protected override async onStartAsync() {}
}
