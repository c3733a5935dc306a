import { enumTools } from '#core/records/enumTools';

/** Groups of SKU ids. */
export enum GroupedSkuId {
  None,
  PowerPlaySpins,
}
export const GroupedSkuIdTools = enumTools('GroupedSkuId', GroupedSkuId);
