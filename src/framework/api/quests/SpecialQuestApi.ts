import { list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { post, restApi } from '../pipeline/restApi';
import { SkuReward } from '../rewards/SkuReward';

export class SpecialQuestCollectResponse {
  rewards = list(SkuReward, []);
}

export class SpecialQuestApi extends restApi(ServerType.SpecialQuest, {
  claimAsync: post('collect', SpecialQuestCollectResponse),
}) {}
export { SpecialQuestApi as ISpecialQuestApi };
