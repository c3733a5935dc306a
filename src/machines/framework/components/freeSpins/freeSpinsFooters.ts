import type { SpinResponse } from '../../core/answers/SpinResponse';
import { FreeSpinsUpdateCount } from '../../core/messages/freeSpinsMessages';
import { SlotFooterController } from '../../screen/footer/SlotFooterController';
import { WinMessageComponent } from '../../wins/spins/WinMessageComponent';

/** Serves a machine that counts its free spins in its own scene. */
export class FreeSpinCounterFooter extends SlotFooterController {
  override get isFreeSpinCounterEnabled() {
    return false;
  }
  override setFreeSpinMode(isOn: boolean) {
    this.isFreeSpins = isOn;
  }
}

/** Tells the count when a free spin begins, and so without that one. */
export class FreeSpinsCountMessenger extends WinMessageComponent {
  protected override subscribeFreeSpinsCount() {
    this.gameStateMachine.makeRequest.entering.add(() => {
      if (this.currentResponse.freeSpins.count) this.sendUpdateFreeSpinsCount(this.currentResponse);
    }, this);
  }
  protected override sendUpdateFreeSpinsCount({
    freeSpins,
    totalFreeSpins,
    increasingFreeSpinMultiplier,
  }: SpinResponse) {
    const message = new FreeSpinsUpdateCount(freeSpins.count - 1, totalFreeSpins, increasingFreeSpinMultiplier + 1);
    this.machineEnvironment.eventAggregator.sendMessage(message);
  }
}
