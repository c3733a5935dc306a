/** What a tower is made of. Its id is also its place in the answers' progressive states. */
export interface TowerDescription {
  readonly id: number;
  /** The icon that lifts it. */
  readonly icon: number;
  /** What its floors pay, from the ground up, in total bets. */
  readonly multipliers: readonly number[];
}

export const towerDescriptions: readonly TowerDescription[] = [
  { id: 0, icon: 3, multipliers: [1, 1, 2, 3, 25] },
  { id: 1, icon: 4, multipliers: [1, 1, 2, 4, 15] },
  { id: 2, icon: 5, multipliers: [1, 1, 2, 3, 10] },
  { id: 3, icon: 6, multipliers: [1, 1, 1, 2, 6] },
  { id: 4, icon: 7, multipliers: [1, 1, 1, 1, 4] },
];
export const floorCount = 5;
/** Its highest floor is the jackpot. */
export const JACKPOT_TOWER_INDEX = 0;

export const EMPTY_ICON = 2;

export const Slot159Constants = {
  /** One of them stretches over all cells when no icon has landed. */
  LONG_ICONS: [8, 9],
  /** They stand beside the icon that has landed, and are pale. */
  NOT_LANDED_ICONS: [10, 11, 12, 13, 14],
} as const;
