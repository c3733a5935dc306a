/** The icons of machine 178, and what its pots show. Machine 219 has the same. */
export const Slot178Constants = {
  REEL_COUNT: 5,
  EMPTY_ICON: 11,
  FIRST_REEL_ICON_IDS: [3, 4, 5],
  LOW_ICON_IDS: [6, 7, 8, 9],
  /** The cash icons, the cheapest first. */
  MIGHTY_CASH_IDS: [16, 17, 18, 19, 20, 21, 22, 23],
  /** The lowest pot first. */
  JACKPOT_ICON_IDS: [24, 25, 26, 27],
  JACKPOT_ICON_STATES: new Map([
    [24, 'mini'],
    [25, 'minor'],
    [26, 'major'],
    [27, 'grand'],
  ]),
  /** The states of a pot that the chosen denomination plays for, and of one that it does not. */
  ICON_STATES: { active: 'active', inactive: 'inactive' },
  /** It rolls past in re-spins, and never stays. */
  PASSING_ICON: 28,
  /** Stands for any cash icon while the reels spin. */
  CASH_PLACEHOLDER: 29,
  /** Only re-spins show these, so the machine opens with ordinary icons in their place. */
  ICONS_FOR_SUBSTITUTE_ON_START_GAME: [11, 28, 29],
  SUBSTITUTING_ICONS: [3, 4, 5, 6, 7, 8, 9],
} as const;
