import { list } from '#core/records/fields';
import { PachinkoInfoDto, PachinkoTubeResultDto } from '#framework/api/miniGames/pachinkoRecords';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';

export class PachinkoRewardDto {
  rewards = list(SkuReward, []);
}
export class PachinkoMaxPrizeDto {
  maxPrize = 0;
}

/** The server decides where the ball ends, and says so until the drop is paid. A repeated id is paid once. */
export class DropBallApiService extends restApi('DropBall', {
  getGameConfigurationAsync: get('game-configuration', PachinkoInfoDto, (isRedrop: boolean) => ({ isRedrop })),
  getDropBallResultAsync: post('drop-ball-result', PachinkoTubeResultDto),
  rewardUserAsync: post('reward-user', PachinkoRewardDto, (requestGUID: string) => ({ requestGUID })),
  getMaxPrizeInfoAsync: get('max-prize-info', PachinkoMaxPrizeDto, (name: string) => ({ name })),
}) {}
export { DropBallApiService as IDropBallApiService };
