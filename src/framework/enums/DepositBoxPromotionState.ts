import { enumTools } from '#core/records/enumTools';

export enum DepositBoxPromotionState {
  MoreCoins,
  DoubleSeed,
  VaultSale,
}
export const DepositBoxPromotionStateTools = enumTools('DepositBoxPromotionState', DepositBoxPromotionState);
