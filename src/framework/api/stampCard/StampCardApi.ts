import { list, string } from '../../../core/records/fields';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { SkuReward } from '../rewards/SkuReward';

export class StampCardInfoResponse {
  type = string();
  status = string();
  stampsCount = 0;
  stampsGoal = 0;
  remainingMillis = 0;
  /** Of the full card. */
  rewards = list(SkuReward, []);
}

export class StampCardApi extends restApi(ServerType.StampCard, {
  getStampCardInfoAsync: get('card/{type}', StampCardInfoResponse, (type: string) => ({ type })),
}) {}
export { StampCardApi as IStampCardApi };
