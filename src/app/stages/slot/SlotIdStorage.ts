const noSlot = -1;

/** Tells which machine is open. */
export class SlotIdStorage {
  currentSlotId = noSlot;

  get isInSlot() {
    return this.currentSlotId !== noSlot;
  }

  reset() {
    this.currentSlotId = noSlot;
  }
}
export { SlotIdStorage as ISlotIdStorage };
