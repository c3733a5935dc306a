import { HappinessBarInfo } from '#framework/api/pets/HappinessBarInfo';
import { get, orNone, restApi } from '#framework/api/pipeline/restApi';

/** What makes the pet happy, beside the pushes that tell of each change. */
export class ActivityChallengeApi extends restApi('ActivityChallenge', {
  getActivityChallengeAsync: orNone(get('state', HappinessBarInfo, (gameId: string) => ({ gameId }))),
}) {}
export { ActivityChallengeApi as IActivityChallengeService };
