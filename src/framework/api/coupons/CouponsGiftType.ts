import { enumTools } from '#core/records/enumTools';

export enum CouponsGiftType {
  CONVERTER_DEFAULT_ZERO = 0,
  Default = 1,
  Infinity = 2,
}
export const CouponsGiftTypeTools = enumTools('CouponsGiftType', CouponsGiftType);
