import { enumTools } from '#core/records/enumTools';

/** Kinds of scratch cards. Their texts are part of the names of their backgrounds. */
export enum ScratchCardType {
  SILVER = 0,
  GOLD = 1,
  DIAMOND = 2,
  UNKNOWN = 3,
}
export const ScratchCardTypeTools = enumTools('ScratchCardType', ScratchCardType, {
  SILVER: 'Silver',
  GOLD: 'Golden',
  DIAMOND: 'Diamond',
});
