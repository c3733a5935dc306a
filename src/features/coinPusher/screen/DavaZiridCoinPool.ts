import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DavaZiridCoinUiControl } from './DavaZiridCoinUiControl';

/** No more coins than that have a control at one time. */
const limit = 100;

/** Lends the controls of the coins, since the coins come and go. */
export class DavaZiridCoinPool {
  private readonly controls = inject(IUiControlFactory);
  private readonly free: DavaZiridCoinUiControl[] = [];
  private count = 0;

  /** Resolves to nothing when all are lent. */
  async takeAsync(token?: CancellationToken): Promise<DavaZiridCoinUiControl | undefined> {
    const free = this.free.pop();
    if (free || this.count >= limit) return free;
    this.count++;
    return await this.controls.createAndInitializeAsync(DavaZiridCoinUiControl, { token });
  }

  giveBack(coin: DavaZiridCoinUiControl) {
    if (coin.isDisposed) return;
    coin.rootNode.parent?.removeChild(coin.rootNode);
    coin.clicked.clear();
    coin.reset();
    this.free.push(coin);
  }

  dispose() {
    for (const coin of this.free.splice(0)) coin.dispose();
  }
}
export { DavaZiridCoinPool as IDavaZiridCoinPool };
