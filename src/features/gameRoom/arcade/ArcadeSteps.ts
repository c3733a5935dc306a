import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { UnseenTurn } from '../../common/turns/UnseenTurn';
import { FiveOakApi, type FiveOakDiceStatus } from './fiveOak/FiveOakApi';
import { GoldenGatesApi } from './goldenGates/GoldenGatesApi';
import {
  PickYourSpotsApi,
  PickYourSpotsPlayGameRequestDto,
  type PickYourSpotsPosition,
} from './pickYourSpots/PickYourSpotsApi';

const title = 'From your last game';

/** The steps that may end a round and pay. The lobby tells of what the player has not seen, also after a restart. */
export class ArcadeSteps {
  readonly goldenGates = new UnseenTurn('GoldenGates', {
    send: (id: string, bet: number) => this.goldenGatesApi.playGameAsync(bet, id),
    rewardsOf: ({ isFinished, currentWinAmount }) => SkuRewards.ofCoins(isFinished ? currentWinAmount : 0),
    title,
  });
  readonly fiveOak = new UnseenTurn('FiveOak', {
    send: (id: string, dice: readonly FiveOakDiceStatus[]) => this.fiveOakApi.postWinInfoAsync(dice, id),
    rewardsOf: (win) => SkuRewards.ofCoins(win?.prize ?? 0),
    title,
  });
  readonly pickYourSpots = new UnseenTurn('PickYourSpots', {
    send: (id: string, bet: number, spots: readonly PickYourSpotsPosition[]) =>
      this.pickYourSpotsApi.getSpinResultAsync(new PickYourSpotsPlayGameRequestDto(bet, spots, id)),
    rewardsOf: ({ respinWon, accumulatedPrize }) => SkuRewards.ofCoins(respinWon ? 0 : accumulatedPrize),
    title,
  });
  private readonly goldenGatesApi = inject(GoldenGatesApi);
  private readonly fiveOakApi = inject(FiveOakApi);
  private readonly pickYourSpotsApi = inject(PickYourSpotsApi);

  /** Comes before a game reads where it is, since the server may book the last step only now. */
  async recallAsync() {
    await whenAll([this.goldenGates, this.fiveOak, this.pickYourSpots].map((steps) => steps.recallAsync()));
  }
}
