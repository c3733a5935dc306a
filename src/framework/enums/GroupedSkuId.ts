import { enumTools } from '#core/records/enumTools';

/** Groups of SKU ids. */
export enum GroupedSkuId {
  None = 0,
  PowerPlaySpins = 1,
}
export const GroupedSkuIdTools = enumTools('GroupedSkuId', GroupedSkuId);
