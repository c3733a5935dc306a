import { enumTools } from '#core/records/enumTools';

/** Where a chest came from. */
export enum CollectiblesTriggerType {
  Unknown,
  PAYMENT,
  VIDEO_ADS_REWARD,
  PACHINKO_INTERNAL,
  DEPOSIT_BOX_BREAK,
}
export const CollectiblesTriggerTypeTools = enumTools('CollectiblesTriggerType', CollectiblesTriggerType);
