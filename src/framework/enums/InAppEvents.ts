import { enumTools } from '#core/records/enumTools';

/** Events of in-app messages. */
export enum InAppEvents {
  CashbackTeaser,
  Chase,
  EnterSpotTheDiff,
  Journey,
  OnClick,
  OpenInAppByIdInsideVipCenter,
  PetLevelUp,
  VipCenter,
  Login,
  CloseAnyPaymentPage,
  AfterHourlyBonusCollected,
  OpenGameRoom,
}
export const InAppEventsTools = enumTools('InAppEvents', InAppEvents);
