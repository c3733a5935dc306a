/** The texts that a `jokerType` of the server may hold. */
export const JokerChestType = { goldenJokerChest: 'GOLDEN_JOKER_CHEST' } as const;
