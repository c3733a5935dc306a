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
}
export const InAppEventsTools = enumTools('InAppEvents', InAppEvents);
