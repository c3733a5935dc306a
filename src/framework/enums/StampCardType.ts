import { enumTools } from '#core/records/enumTools';

/** Kinds of stamp cards. */
export enum StampCardType {
  Payment,
}
export const StampCardTypeTools = enumTools('StampCardType', StampCardType, { Payment: 'payment' });
