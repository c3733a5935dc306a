import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { AwmMachineStatus } from '#features/common/lobbyRecords';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { AlwaysWinApi } from './AlwaysWinApi';

export class AwmDataProvider {
  private readonly api = inject(AlwaysWinApi);
  private readonly balance = inject(IBalanceController);
  /** It is kept after a failure, so that the server books a second try only once. */
  private spinId = newGuid();

  async getStatusAsync(token: CancellationToken) {
    return new AwmMachineStatus(await this.api.getStatusAsync(token));
  }
  getConfigurationAsync(token: CancellationToken) {
    return this.api.getConfigurationAsync(token);
  }
  /** It takes no token: whatever the server has booked must arrive, even if the player has left meanwhile. */
  async spinAsync() {
    using _ = this.balance.holdBalance();
    const answer = await this.api.spinAsync(this.spinId);
    this.spinId = newGuid();
    return answer;
  }
}
