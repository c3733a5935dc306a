import { enumTools } from '#core/records/enumTools';

/** Promotions of the deposit box. */
export enum DepositBoxPromotionState {
  MoreCoins,
  DoubleSeed,
  VaultSale,
}
export const DepositBoxPromotionStateTools = enumTools('DepositBoxPromotionState', DepositBoxPromotionState);
