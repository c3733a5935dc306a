import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BookedCall } from '#features/common/BookedCall';
import { AwmMachineStatus } from '#features/common/lobbyRecords';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { AlwaysWinApi } from './AlwaysWinApi';

export class AwmDataProvider {
  private readonly api = inject(AlwaysWinApi);
  private readonly balance = inject(IBalanceController);
  private readonly spinning = new BookedCall();

  async getStatusAsync(token: CancellationToken) {
    return new AwmMachineStatus(await this.spinning.readAsync(() => this.api.getStatusAsync(token)));
  }
  getConfigurationAsync(token: CancellationToken) {
    return this.api.getConfigurationAsync(token);
  }
  /** It takes no token: whatever the server has booked must arrive, even if the player has left meanwhile. */
  async spinAsync() {
    using _ = this.balance.holdBalance();
    return await this.spinning.sendAsync((id) => this.api.spinAsync(id));
  }
}
