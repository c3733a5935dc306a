import { list, record } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { ExtraPickBalance, ExtraPickGameInfoDto } from '../extraPicks/ExtraPickBalance';
import { get, post, restApi } from '../pipeline/restApi';
import { SkuReward } from '../rewards/SkuReward';

export class TrailSpot {
  position = 0;
  reward = record(SkuReward);
}

export class TrailGameInfo extends ExtraPickGameInfoDto {
  position = 0;
  /** The position of the finish. */
  length = 0;
  finished = false;
  /** The spots that hold a reward. */
  spots = list(TrailSpot, []);
}

export class TrailMoveResult {
  finished = false;
  stepValue = 0;
  /** After the move. */
  position = 0;
  extraPickBalance = record(ExtraPickBalance);
  rewardInfo = record(SkuReward);
}

export class TrailApi extends restApi(ServerType.Trail, {
  getGameInfoAsync: get('public/game/{game}/info/', TrailGameInfo, (game: number) => ({ game })),
  gameMoveAsync: post('public/game/{game}/move/', TrailMoveResult, (game: number) => ({ game })),
}) {}
export { TrailApi as ITrailApi };
