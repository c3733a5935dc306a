import { SlotFooterController } from '../../../framework/screen/footer/SlotFooterController';

/** Says nothing of free spins, since the machine counts them in its own scene. */
export class Slot144Footer extends SlotFooterController {
  override setFreeSpinMode(isOn: boolean) {
    this.isFreeSpins = isOn;
    this.setPaysBothWaysEnable(false);
  }
}
