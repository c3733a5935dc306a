import { list, map } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { PlaceRangeRewardDto } from './leaderboardRecords';

export class RewardBundlesRequest {
  readonly contestInstanceIds: string;

  constructor(ids: readonly number[] = []) {
    this.contestInstanceIds = ids.join(',');
  }
}

export class RewardBundlesResponse {
  /** The keys are the ids of the contest's instances. */
  rewardBundles = map(Number, list.of(PlaceRangeRewardDto), new Map());
}

export class ContestRewardBundlesApi extends restApi(
  ServerType.Contests,
  {
    getRewardBundlesAsync: get(
      'rewards/bundles',
      RewardBundlesResponse,
      (ids: readonly number[] | undefined) => new RewardBundlesRequest(ids),
      { wrapsFailures: true },
    ),
  },
  { wrapped: true },
) {}
export { ContestRewardBundlesApi as IContestRewardBundlesApi };
