import { enumTools } from '#core/records/enumTools';

export enum CouponsGiftType {
  CONVERTER_DEFAULT_ZERO,
  Default,
  Infinity,
}
export const CouponsGiftTypeTools = enumTools('CouponsGiftType', CouponsGiftType);
