import { enumTools } from '#core/records/enumTools';

export enum PromocodeTypeId {
  CONVERTER_DEFAULT_ZERO = 0,
  Vault = 1,
  Vault2 = 2,
}
export const PromocodeTypeIdTools = enumTools('PromocodeTypeId', PromocodeTypeId);
