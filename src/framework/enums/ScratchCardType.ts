import { enumTools } from '#core/records/enumTools';

/** Kinds of scratch cards. Their texts are part of the names of their backgrounds. */
export enum ScratchCardType {
  SILVER,
  GOLD,
  DIAMOND,
  UNKNOWN,
}
export const ScratchCardTypeTools = enumTools('ScratchCardType', ScratchCardType, {
  SILVER: 'Silver',
  GOLD: 'Golden',
  DIAMOND: 'Diamond',
});
