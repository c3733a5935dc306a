import { enumTools } from '#core/records/enumTools';

/** Kinds of promocodes. */
export enum PromocodeTypeId {
  CONVERTER_DEFAULT_ZERO,
  Vault,
  Vault2,
}
export const PromocodeTypeIdTools = enumTools('PromocodeTypeId', PromocodeTypeId);
