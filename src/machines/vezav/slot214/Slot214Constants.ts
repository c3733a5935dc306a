export const Slot214Constants = {
  /** The keys of the conditions under which wilds come by chance, and walk. */
  randomWildActive: 'RANDOM_WILD_ACTIVE',
  walkingWildActive: 'WALKING_WILD_ACTIVE',
  /** The progressive states of each side. A full one starts the free spins of that side. */
  LEFT_PROGRESSIVE_IDS: [0],
  RIGHT_PROGRESSIVE_IDS: [1],
  SHERLOCK_SPINS_MODE_ID: 1,
  /** A mode of free spins that goes on with those that run. */
  IRENE_SPINS_MODE_ID: 2,
} as const;

export const [leftIcon, rightIcon] = [14, 18];
/** The clues of the regular game and of the Sherlock spins, which bring wilds. */
export const [clueIcon, freeClueIcon] = [13, 23];
export const walkingWild = 12;
