import { enumTools } from '#core/records/enumTools';

/** Whether the player is to be asked to rate the game. */
export enum RateStatus {
  DontNeedToShow,
  NeedToShow,
}
export const RateStatusTools = enumTools('RateStatus', RateStatus);
