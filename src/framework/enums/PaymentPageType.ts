import { enumTools } from '#core/records/enumTools';

/** Payment pages of the server. The server sends the number. */
export enum PaymentPageType {
  Coins = 0,
  NewStorePaymentPage = 1,
  VarnicaVault = 2,
  Vault2 = 3,
  CraftingBox = 4,
  PetWashMe = 5,
  ReSpinMegaBonus = 6,
  TtbFill = 7,
  TtbRespin = 8,
}
export const PaymentPageTypeTools = enumTools('PaymentPageType', PaymentPageType);
