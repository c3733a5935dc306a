import { enumTools } from '#core/records/enumTools';

/** How an offer is shown. */
export enum BuyShowingType {
  Popup,
  PurchaseDialog,
  Canvas,
}
export const BuyShowingTypeTools = enumTools('BuyShowingType', BuyShowingType);
