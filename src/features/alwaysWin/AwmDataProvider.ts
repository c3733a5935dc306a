import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { AwmMachineStatus } from '#features/common/lobbyRecords';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { TurnInSteps } from '../common/turns/TurnInSteps';
import { UnseenTurn } from '../common/turns/UnseenTurn';
import { AlwaysWinApi, type AwmSpinAnswer, totalWinOf } from './AlwaysWinApi';

export class AwmDataProvider {
  /** The server decides all spins of a visit at once. */
  private readonly visits = new UnseenTurn('AlwaysWinMachine', {
    send: (id: string) => this.api.spinAsync(id),
    rewardsOf: (answer) => SkuRewards.ofCoins(totalWinOf(answer)),
    title: 'From your last spins',
  });
  private visit: TurnInSteps<AwmSpinAnswer> | undefined;
  private readonly api = inject(AlwaysWinApi);
  private readonly balance = inject(IBalanceController);

  async getStatusAsync(token: CancellationToken) {
    return new AwmMachineStatus(await this.visits.readAsync(() => this.api.getStatusAsync(token)));
  }

  getConfigurationAsync(token: CancellationToken) {
    return this.api.getConfigurationAsync(token);
  }

  async spinAsync(token: CancellationToken) {
    using _ = this.balance.holdBalance();
    this.visit = new TurnInSteps((show) => this.visits.runAsync([], show, token));
    return await this.visit.answer;
  }

  /** The answer came after a lost one, so the balance may have the coins already. */
  get isVisitRepeated() {
    return !!this.visit?.isRepeat;
  }

  /** The player has seen the total win. */
  async endVisitAsync() {
    await this.visit?.endAsync();
  }
}
