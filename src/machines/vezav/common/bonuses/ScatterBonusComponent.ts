import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { FreeSpinsStartPopupComponent } from '../../../framework/components/popups/FreeSpinsStartPopupComponent';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import type { ScatterResponse } from '../../../framework/net/conversion/converters';
import { SlotBalanceUpdater } from '../../../framework/net/spin/SlotBalanceUpdater';
import { takeFreeSpins } from './scatterGame';

export interface IScatterBonus {
  /** Resolves with the server's answer to the player's pick, or without one when there was nothing to pick. */
  playAsync(token: CancellationToken): Promise<ScatterResponse | undefined>;
}
export const IScatterBonus = service<IScatterBonus>('IScatterBonus');

/** Plays the bonus that scatters have opened, and then announces the free spins. */
export class ScatterBonusComponent extends SlotComponentBase {
  protected readonly bonus = inject(IScatterBonus);
  private readonly startPopup = inject(FreeSpinsStartPopupComponent);
  private readonly balanceUpdater = inject(SlotBalanceUpdater);

  override initialize() {
    this.showIn(GameStateMachineStates.SCATTER, (token) => this.scatterOnEntered(token));
  }

  protected async scatterOnEntered(token: CancellationToken) {
    const result = await this.bonus.playAsync(token);
    if (result) this.processInnerResult(result);
    await this.startPopup.showStartAsync(token);
  }

  protected processInnerResult(result: ScatterResponse) {
    takeFreeSpins(this.currentResponse, result);
    this.finishBonus(result.winAmount);
  }

  /** Credits the coins that the bonus has won beside the free spins. */
  protected finishBonus(prize: number) {
    if (prize) this.balanceUpdater.updateBalance(prize);
  }
}
