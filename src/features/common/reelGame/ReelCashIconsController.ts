import { inject } from '#core/di/inject';
import { DefaultCashIconsController } from '#machines/framework/components/cash/CashIconsController';
import { ReelGame } from './ReelGame';

/** Writes on the cash icons of a reel game what they pay at the player's bet. */
export class ReelCashIconsController {
  private readonly reelGame = inject(ReelGame);
  private icons = new DefaultCashIconsController();

  /** The paytable says, in the order of the icons' ids, how many times the bet each pays. */
  initializeCashIcons(iconIds: readonly number[], paytable: readonly number[]) {
    this.icons = new DefaultCashIconsController();
    for (const [index, iconId] of iconIds.entries()) {
      this.icons.registerIcon(this.reelGame.engine.iconModel, iconId, paytable[index] ?? 0);
    }
  }

  updateBet(bet: number) {
    this.icons.updateBet(bet);
  }
}
