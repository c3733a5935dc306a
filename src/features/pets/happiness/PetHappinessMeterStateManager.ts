import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { HappinessBarInfo } from '#framework/api/pets/HappinessBarInfo';
import { ActivityChallengeReceivedEvent } from '../petMessages';
import { IActivityChallengeService } from './ActivityChallengeApi';

/** Keeps the activity challenge that the happiness meter shows. */
export class PetHappinessMeterStateManager {
  activityChallengeModel: HappinessBarInfo | undefined;
  private readonly activityChallengeService = inject(IActivityChallengeService);
  private readonly listening = listens(
    this,
    on(ActivityChallengeReceivedEvent, ({ activityChallenge }) => (this.activityChallengeModel = activityChallenge)),
  );

  /** The bar also falls by itself, so each page asks anew. */
  async readActivityChallengeAsync(token?: CancellationToken): Promise<HappinessBarInfo | undefined> {
    this.activityChallengeModel = await this.activityChallengeService.getActivityChallengeAsync('Pet', token);
    return this.activityChallengeModel;
  }

  removeActivityChallengeModel() {
    this.activityChallengeModel = undefined;
  }
}
export { PetHappinessMeterStateManager as IPetHappinessMeterStateManager };
