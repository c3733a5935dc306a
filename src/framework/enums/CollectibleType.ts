import { enumTools } from '#core/records/enumTools';

/** Chests and jokers of the album. */
export enum CollectibleType {
  Default = 0,
  JokerChest = 1,
  GoldenJokerChest = 2,
}
export const CollectibleTypeTools = enumTools('CollectibleType', CollectibleType, {
  GoldenJokerChest: 'GOLDEN_JOKER_CHEST',
});
