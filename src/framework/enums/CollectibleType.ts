import { enumTools } from '#core/records/enumTools';

/** Chests and jokers of the album. */
export enum CollectibleType {
  Default,
  JokerChest,
  GoldenJokerChest,
}
export const CollectibleTypeTools = enumTools('CollectibleType', CollectibleType, {
  GoldenJokerChest: 'GOLDEN_JOKER_CHEST',
});
