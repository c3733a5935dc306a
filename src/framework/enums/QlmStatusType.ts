import { enumTools } from '#core/records/enumTools';

/** Loyalty tiers, ascending. */
export enum QlmStatusType {
  CONVERTER_DEFAULT_ZERO,
  Bronze,
  Silver,
  Gold,
  Platinum,
  Diamond,
  RoyalDiamond,
  BlackDiamond,
}
export const QlmStatusTypeTools = enumTools('QlmStatusType', QlmStatusType);
