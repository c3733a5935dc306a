import { enumTools } from '#core/records/enumTools';

/** Bags of the safe heist. */
export enum BagType {
  Regular,
  WinAll,
}
export const BagTypeTools = enumTools('BagType', BagType);
