import { enumTools } from '../../../core/records/enumTools';

export enum CouponsGiftType {
  Default,
  Infinity,
}
export const CouponsGiftTypeTools = enumTools('CouponsGiftType', CouponsGiftType);
