/** The icons of machine 189 beside the usual ones. */
export const slot189Icons = { empty: 11, pearls: [16, 17, 18, 19] } as const;

/** The depths of the re-spins, which open one after the other. The engine of a zone has the next number. */
export const slot189Zones = [
  { cells: 15, factor: 1 },
  { cells: 5, factor: 2, opensWith: 8 },
  { cells: 5, factor: 3, opensWith: 11 },
] as const;
