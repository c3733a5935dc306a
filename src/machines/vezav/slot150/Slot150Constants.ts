const miniSlotIcons = { item1: 11, item2: 16 };

export const Slot150Constants = {
  /** The main slot and its four mini slots each have theirs. */
  INITIAL_FAKE_REEL_ICON_INDEXES: [{ item1: 3, item2: 10 }, miniSlotIcons, miniSlotIcons, miniSlotIcons, miniSlotIcons],
  BONUS_ICON_INDEX: 10,
  WILD_ICON_INDEX: 2,
  JACKPOT_ICON_INDEX: 16,
  MAIN_SLOT_ID: 'main_slot',
} as const;
