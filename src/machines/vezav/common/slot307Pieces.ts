import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ConfiguredCashIconsValueComponent } from '../../framework/components/cash/CashIconsValueComponent';
import { FooterTotalWinComponent } from '../../framework/screen/footer/totalWinComponents';

/** Its amounts are factors of the bet on one line. */
export class Slot307CashIconsValueComponent extends ConfiguredCashIconsValueComponent {
  override updateIcons() {
    this.cashIconsController.updateBet(this.betManager.featureValue);
  }
}

/** The total of free spins stands still when the last one is over. */
export class Slot307TotalWinComponent extends FooterTotalWinComponent {
  override async run(token: CancellationToken) {
    await super.run(token);
    const { isRegularFreespins } = this.machineEnvironment.slotState;
    if (isRegularFreespins && this.lastResponse.freeSpins.count < 1) this.totalWinController.endAnimation();
  }
}

/** What a machine's jackpot popup shows. */
export class Slot307JackpotDto {
  constructor(
    readonly winAmount: number,
    readonly jackpotId: number,
  ) {}
}
