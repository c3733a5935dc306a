import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import * as kit from '../../kit';

export class TotalWinMessage {
  constructor(
    readonly winAmount: number,
    readonly previousWinAmount: number,
  ) {}
}

/** Lets animations that are built ahead show their totals in order. */
export class QueuedFooterWinController {
  private readonly footer = inject(kit.IFooterTotalWin);
  private winAmount = 0;
  private totals: number[] = [];

  /** Updates that were built before show nothing any more. */
  resetWin(value = 0) {
    this.winAmount = value;
    this.totals = [];
  }

  getUpdateAction(delta: number): AbstractAction {
    this.winAmount += delta;
    const { totals } = this;
    totals.push(this.winAmount);
    return new FuncIntervalAction(() => {
      const total = this.totals === totals ? totals.shift() : undefined;
      if (total !== undefined) this.footer.setTotalWin(total);
    });
  }
}

export class FooterWinController {
  private readonly footer = inject(kit.IFooterTotalWin);
  private readonly publisher = inject(IEventAggregator);
  private readonly response = inject(kit.IResponseProvider);

  updateWin() {
    const amount = this.getCurrentWinAmount();
    this.footer.setTotalWin(amount);
    this.publisher.sendMessage(new TotalWinMessage(amount, 0));
  }

  resetWin() {
    this.footer.setTotalWin(0);
  }

  getCurrentWinAmount() {
    const { totalFreeSpins, freeSpinsAmount, winAmount } = this.response.current;
    return totalFreeSpins > 0 ? Math.trunc(freeSpinsAmount) : winAmount;
  }
}
