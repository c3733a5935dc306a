import { list } from '../../../core/records/fields';
import { post, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { SkuReward } from '../rewards/SkuReward';

export class SpecialQuestCollectResponse {
  rewards = list(SkuReward, []);
}

export class SpecialQuestApi extends restApi(ServerType.SpecialQuest, {
  claimAsync: post('collect', SpecialQuestCollectResponse),
}) {}
export { SpecialQuestApi as ISpecialQuestApi };
