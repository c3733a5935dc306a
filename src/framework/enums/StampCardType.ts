import { enumTools } from '#core/records/enumTools';

export enum StampCardType {
  Payment,
}
export const StampCardTypeTools = enumTools('StampCardType', StampCardType, { Payment: 'payment' });
