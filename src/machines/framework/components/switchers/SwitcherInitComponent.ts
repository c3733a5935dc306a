import { inject } from '#core/di/inject';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { ISlotSwitcher } from '../../reels/modes/slotSwitchers';

/** Gives the machine's `ISlotSwitcher` its modes, once the engines stand. */
export class SwitcherInitComponent extends SlotComponentBase {
  private readonly switcher = inject(ISlotSwitcher);

  override initialize() {
    this.switcher.initialize();
  }
}
