import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { FreeSpinsUpdateCount } from '../../core/messages/freeSpinsMessages';
import { SlotFooterController } from '../../screen/footer/SlotFooterController';
import type { SlotFooterView } from '../../screen/footer/SlotFooterView';
import { WinMessageComponent } from '../../wins/spins/WinMessageComponent';

/** Shows in the footer how many free spins are left. Until it has a footer it does nothing. */
export class FreeSpinsFooterCounter {
  private footer: SlotFooterView | undefined;

  setSlotFooter(footer: SlotFooterView | undefined) {
    this.footer = footer;
  }

  enableFreeSpins(isEnabled: boolean) {
    if (isEnabled) this.footer?.indicator_Freespins();
    else this.footer?.indicator_Empty();
  }

  updateFreeSpinsCounter(current: number, _total: number, _step = 1) {
    if (this.footer) this.footer.freeSpinsText.text = String(current);
  }
}

/** The base of the views of the parts of the spin button. */
export abstract class GameComponentView {
  constructor(protected readonly node: ButtonNode) {}

  set isTouchable(isTouchable: boolean) {
    this.node.disabled = !isTouchable;
  }

  abstract enable(isEnabled: boolean): void;

  postEvent(event: string) {
    this.node.postStateMachineEvent(event);
  }
}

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
