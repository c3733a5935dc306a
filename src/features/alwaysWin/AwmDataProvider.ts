import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { AwmMachineStatus } from '#features/common/lobbyRecords';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { UnseenTurn } from '../common/UnseenTurn';
import { AlwaysWinApi } from './AlwaysWinApi';

export class AwmDataProvider {
  readonly lastSpins = new UnseenTurn('AlwaysWinMachine', (id) => this.api.spinAsync(id));
  private readonly api = inject(AlwaysWinApi);
  private readonly balance = inject(IBalanceController);

  async getStatusAsync(token: CancellationToken) {
    return new AwmMachineStatus(await this.api.getStatusAsync(token));
  }
  getConfigurationAsync(token: CancellationToken) {
    return this.api.getConfigurationAsync(token);
  }
  async spinAsync() {
    using _ = this.balance.holdBalance();
    return await this.lastSpins.playAsync();
  }
}
