import { inject } from '#core/di/inject';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { MachineEnvironment } from '../../core/MachineEnvironment';

/** What a large win tells: all that the answer has won but what other popups have told, such as those of jackpots. */
export class ExtraWinAmount {
  private readonly responses = inject(IResponseProvider);
  private readonly environment = inject(MachineEnvironment);
  private answer: SpinResponse | undefined;
  private toldBefore = 0;

  /** Called by a popup that tells a part of the current answer's win, or all of it. */
  leaveOut(amount: number) {
    this.toldBefore = this.told + amount;
    this.answer = this.responses.current;
  }

  get isTold() {
    return this.told > 0 && this.amount <= 0;
  }

  get amount(): number {
    const { winAmount, collapsingWinAmount, freeSpinsAmount } = this.responses.current;
    // The last spin of a series may itself have won nothing.
    const won = winAmount || collapsingWinAmount || freeSpinsAmount;
    if (this.told) return won - this.told;
    // Re-spins add to the win of the spin that has brought them, and the win box shows both together.
    return this.endsReSpins ? Math.max(won, this.environment.footer.winCounter.currentTotalWin) : won;
  }

  private get told() {
    return this.answer === this.responses.current ? this.toldBefore : 0;
  }

  private get endsReSpins() {
    const { current, previous } = this.responses;
    return !current.currentFreeSpins && !current.reSpinCount && !!previous?.reSpinCount;
  }
}
