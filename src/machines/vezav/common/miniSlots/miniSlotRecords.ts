import { int, list } from '#core/records/fields';
import type { RowIcons } from '../../../framework/core/answers/iconMatrices';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { SpinResponseTools } from '../../../framework/net/features/SpinResponseTools';

/** They are numbered from 1, as are their reel engines. Each plays for the jackpot of its place. */
export const miniSlotCount = 4;
/** Three of these pay in a mini slot; three of the last win its jackpot. */
export const [firstPayingIcon, payingIconCount] = [11, 5];
export const miniSlotJackpotIcon = firstPayingIcon + payingIconCount - 1;

/** A section of "custom_config.json". All amounts are in total bets. */
export class MiniSlotsConfig {
  /** The prizes of the icons below the jackpot's. */
  miniSlotPrizes = list(Number, []);
  /** The most that each jackpot can hold, which is what a mini slot pays. */
  jackpotMaximums = list(Number, []);
}

/** What one mini slot has brought in a spin. */
export class MiniSlotResult {
  slot = int();
  viewReels = list(list.of(Number), []) as RowIcons;
  winAmount = 0;

  /** The icon that has won, in the middle row. */
  get wonIcon() {
    return this.winAmount > 0 ? this.viewReels[1]?.[0] : undefined;
  }
}

export const miniSlotResultsOf = (response: SpinResponse) =>
  SpinResponseTools.getFeatureValues(response, MiniSlotResult, 'MINI_SLOTS');
