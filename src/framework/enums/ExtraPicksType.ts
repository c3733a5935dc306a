import { enumTools } from '#core/records/enumTools';

export enum ExtraPicksType {
  FREE = 0,
  PAID = 1,
}
export const ExtraPicksTypeTools = enumTools('ExtraPicksType', ExtraPicksType);
