/** The icons of machine 190 beside the usual ones. */
export const slot190Icons = {
  bonus: 10,
  empty: 11,
  /** The shadow over what has no part in the re-spins. */
  shade: 13,
  /** They carry an amount. */
  logs: [16, 17, 18, 19],
} as const;
