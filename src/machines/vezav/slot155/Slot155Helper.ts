/** The lowest jackpot first, as in all lists of them. */
export const slot155Jackpots = ['minor', 'major', 'grand'] as const;
/** By jackpot, the icon that wins it when it has stuck. */
export const JACKPOT_STICKY_ICONS_IDS = [24, 25, 26] as const;
