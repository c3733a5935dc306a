import * as kit from '../../kit';

export const jackpotNames = ['mini', 'major', 'grand'];
/** What the jackpots pay, in total bets. */
export const jackpotMultipliers = [10, 30, 100];
/** What the wheel shows outside of free spins: coins in total bets, or a jackpot by its id. */
export const sectors: readonly (number | { readonly jackpot: number })[] = [
  2,
  { jackpot: 0 },
  5,
  3,
  { jackpot: 1 },
  4,
  2,
  { jackpot: 2 },
  12,
  3,
];
/** By sector, the factor with which the wheel multiplies the wins of free spins. */
export const multiplierSectors = [1, 2, 1, 3, 2, 1, 5, 2, 1, 3];

export const FreeSpinsMode = { Multiplier: 0, Spheres: 1 } as const;
export const greatestSphere = 4;
export const MINI_GAME = 'MINI_GAME';
export const wheelIcon = 10;
export const wheelState = 'Wheel';

export class Slot263SlotParams extends kit.StandardSlotParams {
  override footerType = kit.FooterType.BigButtons;
  override lineCount = 4;
  override scatterIcons = [1, wheelIcon].map((id) => new kit.IconDescr(id));

  override createResourceConvention() {
    return new kit.SeparatedResourceNameConvention();
  }
}
