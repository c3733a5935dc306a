import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import {
  GuardianGameApi,
  type GuardianShotDto,
  TreasureHuntApi,
  type TreasureHuntGameInfo,
  type TreasureHuntSpinDto,
} from './TreasureHuntApi';

/** Where a spin leads, and the rewards granted there. */
export type TreasureHuntSpinResult = TreasureHuntSpinDto & { readonly reward: SkuRewards };
export type GuardianShotInfo = GuardianShotDto & { readonly spinRewards: SkuRewards };

export class TreasureHuntDataProvider {
  /** The game as it was last read. */
  gameInfo: TreasureHuntGameInfo | undefined;
  spinResult: TreasureHuntSpinResult | undefined;
  private readonly api = inject(TreasureHuntApi);
  private readonly rewardsReader = inject(IRewardsReader);
  private spots: ReadonlyMap<number, SkuRewards> = new Map();
  /** It is kept after a failure, so that the server books a second try only once. */
  private spinId = newGuid();

  async updateGameInfoAsync(gameId: number, token: CancellationToken) {
    const info = await this.api.getGameInfoAsync(gameId, token);
    const spots = info.spots.map(
      async ({ spotId, rewards }) =>
        [spotId, await this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards)] as const,
    );
    this.spots = new Map(await whenAll(spots));
    this.gameInfo = info;
    // This state already shows a spin whose answer was lost.
    this.spinId = newGuid();
  }
  /** Takes no token, because a prize that the server has booked must arrive. */
  async spinAsync(gameId: number) {
    const answer = await this.api.spinAsync(gameId, this.spinId);
    const reward = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(answer.rewards);
    this.spinId = newGuid();
    return (this.spinResult = Object.assign(answer, { reward }));
  }
  getSpotsRewards(spotId: number) {
    return this.spots.get(spotId);
  }
}
export { TreasureHuntDataProvider as ITreasureHuntDataProvider };

export class GuardianGameDataProvider {
  private readonly api = inject(GuardianGameApi);
  private readonly rewardsReader = inject(IRewardsReader);

  /** Takes no token, because a prize that the server has booked must arrive. */
  async getShotInfoAsync(gameId: number): Promise<GuardianShotInfo> {
    // A visit ends with a failed spin, and the next one reads what has become of it.
    const answer = await this.api.getShotInfoAsync(gameId, newGuid());
    const spinRewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(answer.rewards);
    return Object.assign(answer, { spinRewards });
  }
}
export { GuardianGameDataProvider as IGuardianGameDataProvider };
