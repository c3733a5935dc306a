import { enumTools } from '#core/records/enumTools';

export enum InAppEvents {
  CashbackTeaser = 0,
  Chase = 1,
  EnterSpotTheDiff = 2,
  Journey = 3,
  OnClick = 4,
  OpenInAppByIdInsideVipCenter = 5,
  PetLevelUp = 6,
  VipCenter = 7,
  Login = 8,
  CloseAnyPaymentPage = 9,
  AfterHourlyBonusCollected = 10,
  OpenGameRoom = 11,
}
export const InAppEventsTools = enumTools('InAppEvents', InAppEvents);
