export const Slot171Constants = {
  SCATTER_ICON_IDS: [1],
  EMPTY_ICON: 11,
  /** Fills the meter of the wheels. */
  ROCKET_ICON: 14,
  FAST_CASH_ICONS: [21, 22, 23],
  /** The dearest cash icon. */
  MOON_ICON: 24,
} as const;
