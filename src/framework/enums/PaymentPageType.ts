import { enumTools } from '#core/records/enumTools';

/** Payment pages of the server. The server sends the number. */
export enum PaymentPageType {
  Coins,
  NewStorePaymentPage,
  VarnicaVault,
  Vault2,
  CraftingBox,
  PetWashMe,
  ReSpinMegaBonus,
  TtbFill,
  TtbRespin,
}
export const PaymentPageTypeTools = enumTools('PaymentPageType', PaymentPageType);
