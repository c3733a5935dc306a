/** The machine has a row of engines for its re-spins, which are played in one colour. */
export class Slot199Config {
  readonly regularEngineIndex = 0;
  readonly afterAnimationDelay = 300;
  /** By the mode of the re-spins, the icon of their colour. */
  readonly reSpinModeColorIconsReplaceMapping: ReadonlyMap<number, number> = new Map([
    [1, 12],
    [2, 13],
    [3, 14],
  ]);
}
export const slot199Gem = 10;
export const slot199Shop = 15;
