import { inject } from '#core/di/inject';
import type { IBalanceController } from '../session/IBalanceController';
import { IGameSession } from '../session/IGameSession';
import { ILobbyService } from './ILobbyService';

export class BalanceController implements IBalanceController {
  private readonly lobbyService = inject(ILobbyService);
  private readonly gameSession = inject(IGameSession);

  holdBalance() {
    return this.gameSession.holdBalance();
  }
  async synchronizeUserBalanceAsync() {
    await this.lobbyService.getUserInfoAsync(true);
  }
  addCoinsToUserBalance(amount: number) {
    this.gameSession.addToCoins(amount);
  }
}
