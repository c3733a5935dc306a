import { enumTools } from '#core/records/enumTools';

/** What calls up a personal offer. */
export enum TriggerType {
  Unknown,
  DavaZiridOutOfChips,
  Login,
  CloseAnyPaymentPage,
  AfterHourlyBonusCollected,
}
export const TriggerTypeTools = enumTools('TriggerType', TriggerType);
