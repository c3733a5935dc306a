import { enumTools } from '#core/records/enumTools';

/** Loyalty tiers, ascending. */
export enum QlmStatusType {
  CONVERTER_DEFAULT_ZERO = 0,
  Bronze = 1,
  Silver = 2,
  Gold = 3,
  Platinum = 4,
  Diamond = 5,
  RoyalDiamond = 6,
  BlackDiamond = 7,
}
export const QlmStatusTypeTools = enumTools('QlmStatusType', QlmStatusType);
