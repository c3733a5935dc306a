import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot148Constants } from './Slot148Constants';

const { MULTIPLIERS_WILD_ICON_IDS, MULTIPLIERS_FREE_SPINS_MODE, MULTIPLIERS_REEL } = Slot148Constants;
const wildsInRow = 10;

export const Slot148Helper = {
  isMultipliersFreeSpins: ({ freeSpinModeId }: { readonly freeSpinModeId?: number }) =>
    freeSpinModeId === MULTIPLIERS_FREE_SPINS_MODE,
};

/** Works on the rows of the strips, so that its line is a reel: that reel then carries only wilds that multiply. */
export class Slot148FreeSpinsReelsFormatter implements kit.IFreeSpinsReelsFormatter {
  getFreeSpinsReels(response: { readonly freeSpinModeId?: number }, line: number, reels: kit.ReelIcons) {
    if (!Slot148Helper.isMultipliersFreeSpins(response)) return reels;
    return reels.map((icons, index) => {
      const wild = MULTIPLIERS_WILD_ICON_IDS[Math.floor(index / wildsInRow) % MULTIPLIERS_WILD_ICON_IDS.length]!;
      return icons.map((icon, at) => (at === line - 1 ? wild : icon));
    });
  }
}

/** Lets the reels of free spins carry the wilds on which they stop. */
export class Slot148FreeSpinsReelsComponent extends kit.SlotComponentBase {
  private readonly formatter = inject(kit.IFreeSpinsReelsFormatter);

  override subscribe() {
    const { slotState } = this.machineEnvironment;
    slotState.startFreeSpins.add(() => this.spin((rows) => this.format(rows)), this);
    slotState.stopFreeSpins.add(() => this.spin((rows) => rows), this);
  }

  private format(rows: kit.RowIcons) {
    return kit.asRows([
      ...this.formatter.getFreeSpinsReels(this.currentResponse, MULTIPLIERS_REEL, kit.asReels([...rows])),
    ]);
  }

  private spin(change: (rows: kit.RowIcons) => kit.RowIcons) {
    const { reelEngine, gameConfig } = this.machineEnvironment;
    reelEngine.iconEnumerator.setSpinedReels(change(kit.toRows(gameConfig.regularSpinConfig.spinedReels)));
  }
}
