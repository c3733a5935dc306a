export const ConstantsAndOverrides = {
  /** The machine that a new player is led to. */
  DEFAULT_GAME_SUB_TYPE_ID: 105,
} as const;
