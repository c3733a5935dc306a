import { int, list, map, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, orNone, restApi } from '../pipeline/restApi';
import { SkuReward } from '../rewards/SkuReward';

export class LevelRushChallengeInfoResponse {
  id = string();
  startLevel = int();
  finishLevel = int();
  timeLeftSec = 0;
  /** The keys are levels. */
  levelRewards = map(Number, list.of(SkuReward));
}

export class LevelRushApi extends restApi(
  ServerType.LevelRush,
  {
    getLevelRushChallengeInfo: orNone(get('challenge/', LevelRushChallengeInfoResponse)),
  },
  { wrapped: true },
) {}
export { LevelRushApi as ILevelRushApi };
