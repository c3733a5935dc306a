import { enumTools } from '#core/records/enumTools';

/** Kinds of extra picks. */
export enum ExtraPicksType {
  FREE,
  PAID,
}
export const ExtraPicksTypeTools = enumTools('ExtraPicksType', ExtraPicksType);
