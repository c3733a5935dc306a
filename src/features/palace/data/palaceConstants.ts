import { SECOND } from '#core/dates';

export const PalaceConstants = {
  TOP_PANEL_PROGRESS_BAR_UPDATE_DURATION: 0.6 * SECOND,
  TOP_PANEL_PROGRESS_BAR_TEXT_CHANGE_DURATION: 0.6 * SECOND,
  LEAVES_BAR_UPDATE_ANIMATION_DURATION: 0.8 * SECOND,
  /** Trophies hang on the wall, behind all furniture. */
  TROPHY_ITEM_LAYER: 1,
  RULE_ID_FOR_BET_RANGES_OF_SLOT_SIDE_PANEL: 12,
} as const;
