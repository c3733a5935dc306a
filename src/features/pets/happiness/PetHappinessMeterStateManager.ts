import type { ActivityChallengeModel } from '#framework/api/pets/HappinessBarInfo';

/** Keeps the activity challenge that the happiness meter shows. */
export class PetHappinessMeterStateManager {
  activityChallengeModel: ActivityChallengeModel | undefined;

  removeActivityChallengeModel() {
    this.activityChallengeModel = undefined;
  }
}
export { PetHappinessMeterStateManager as IPetHappinessMeterStateManager };
