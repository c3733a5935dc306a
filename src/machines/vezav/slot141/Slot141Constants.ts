export const Slot141Constants = {
  NO_FREE_SPINS: 0,
  /** The mode of free spins in which a wild walks over the reels. */
  WALKING_WILD_FREE_SPINS: 1,
  /** In this one four small slots spin at once. */
  FOUR_SLOTS_FREE_SPINS: 2,
  JACKPOT_ICON: 10,
  /** It fills a whole reel. */
  WALKING_WILD_ICON: 15,
};
