import { enumTools } from '#core/records/enumTools';

/** Moments for which in-app messages and offers wait. */
export enum ApplicationEventType {
  Login,
  BeforeLevelUpPopup,
  AfterHourlyBonusCollected,
  CloseAnyPaymentPage,
  ClosePersonalOffer,
  OpenGameRoom,
  OpenPetAfterWalkthrough,
  OpenSideGame,
  OpenedCraftingScreen,
  PurchaseViaBoardGamePP,
  UserEntersPET,
  UserSuperbonusEligible,
}
export const ApplicationEventTypeTools = enumTools('ApplicationEventType', ApplicationEventType);
