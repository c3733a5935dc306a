import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { IGameSession } from '#framework/services/session/IGameSession';

/** Credits the wins of a machine to the balance that the player sees. */
export class SlotBalanceUpdater {
  private readonly gameSession = inject(IGameSession);
  readonly updated = new Signal<[amount: number]>();

  updateBalance(amount: number) {
    this.gameSession.addToCoinsFromSlot(amount);
    this.updated.emit(amount);
  }
}
