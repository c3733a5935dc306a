import { enumTools } from '#core/records/enumTools';

/** What a tap on an in-app message does. The server sends the number. A message keeps one that is no member, so that it can be refused. */
export enum MessageAction {
  None,
  OpenBuyCoins,
  OpenMachine,
  OpenLink,
  PurchaseXpMultiplier,
  OpenDepositBox,
  OpenTokenStoreDirectly,
  TriggerGenericPaymentPage,
  TriggerGenericPaymentPageUpsell,
  ClickToOpenGenericPaymentPage,
  ClickToOpenGenericPaymentPageUpsell,
  TriggerRefillsOrWheelsPP,
  ClickToOpenRefillsOrWheelsPP,
  ScrollToInApp,
  OpenInAppByIdInsideVipCenter,
  OpenInAppOnClick,
  OpenPalace,
  OpenPet,
  OpenPetStore,
  OpenPowerPlayPaymentPage,
  GetEmailPermission,
  OpenRollingOffer,
  OpenQlmNativePopup,
  OpenPachinko,
  OpenMiniSlot,
}
export const MessageActionTools = enumTools('MessageAction', MessageAction).keepUnknownInFields();
