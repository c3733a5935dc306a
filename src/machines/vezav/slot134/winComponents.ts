import { Slot134FreeSpinsActivityEngineDetector } from '../../framework/components/detectors/activityDetectors';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { LateWinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';

const freeSpins = new Slot134FreeSpinsActivityEngineDetector();

/** Nobody is told of the wins of free spins, nor of the spin that has won them, nor of one with a jackpot. */
const isUntold = (response: SpinResponse, previous: SpinResponse | undefined) =>
  freeSpins.isActive(undefined, response, previous) ||
  !!response.progressiveStates?.some(({ checkpoints }) => checkpoints);

/** Tells a win when the wilds have opened. */
export class Slot134WinMessageComponent extends LateWinMessageComponent {
  protected override sendWinMessage(response: SpinResponse, previous?: SpinResponse) {
    if (!isUntold(response, previous)) super.sendWinMessage(response, previous);
  }
}

/** The footer counts those wins all the same. */
export class Slot134TotalWinComponent extends TotalWinComponent {
  override run() {
    if (isUntold(this.currentResponse, this.previousResponse))
      this.startDigitAnimation(this.currentResponse.freeSpinsAmount);
  }
}
