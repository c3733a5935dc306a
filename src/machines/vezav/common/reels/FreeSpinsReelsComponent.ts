import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';

/** Serves a machine whose free spins are played on the reels of its second engine. */
export class FreeSpinsReelsComponent extends SlotComponentBase {
  override initialize() {
    this.showEngine(0);
  }

  override subscribe() {
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(() => this.showEngine(1), this);
    stopFreeSpins.add(() => this.showEngine(0), this);
  }

  private showEngine(shown: number) {
    for (const [index, engine] of this.machineEnvironment.reelEngines.entries()) engine.active = index === shown;
  }
}
