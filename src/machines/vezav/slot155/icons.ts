/** The icons of machine 155 beside the usual ones. */
export const slot155Icons = {
  /** What the re-spins show between the roses. */
  petal: 11,
  /** They carry an amount. */
  roses: [16, 17, 18, 19],
  redFrame: 44,
  goldFrame: 45,
  /** The golden light on a full line. */
  background: 48,
} as const;
