import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { DragonRunApi } from './DragonRunApi';
import {
  DragonRunCheckpointInfo,
  DragonRunGameInfo,
  DragonRunProgress,
  DragonRunSpin,
  DragonRunTile,
} from './dragonRunModels';

export class DragonRunService {
  private readonly api = inject(DragonRunApi);
  private readonly rewardsReader = inject(IRewardsReader);
  /** It is kept after a failure, so that the server books a second try only once. */
  private spinId = newGuid();

  async getCurrentGameInfoAsync(token: CancellationToken) {
    const info = await this.api.getCurrentGameInfoAsync(token);
    if (!info) return undefined;
    const tiles = info.tiles.map(
      async ({ position, tileType, rewards }) =>
        new DragonRunTile(position, tileType, await this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards)),
    );
    // This state already shows a spin whose answer was lost.
    this.spinId = newGuid();
    return new DragonRunGameInfo(info, await whenAll(tiles));
  }
  async getMilestonesDataAsync(token: CancellationToken) {
    const progress = await this.api.getMilestonesDataAsync(token);
    const milestones = progress.milestonesData.map(
      async (one) =>
        new DragonRunCheckpointInfo(one, await this.rewardsReader.getSkuRewardsFromBenefitsAsync(one.rewards)),
    );
    const totalReward = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(progress.totalReward);
    return new DragonRunProgress(progress, await whenAll(milestones), totalReward);
  }
  /** Takes no token, because a prize that the server has booked must arrive. */
  async spinAsync() {
    const answer = await this.api.spinAsync(this.spinId);
    const rewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(answer.rewards);
    this.spinId = newGuid();
    return new DragonRunSpin(answer, rewards);
  }
  /** The player has seen the dragon's hit. */
  async confirmHitAsync(token: CancellationToken) {
    await this.api.hitAsync(token);
  }
}
export { DragonRunService as IDragonRunService };
