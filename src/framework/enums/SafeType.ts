import { enumTools } from '#core/records/enumTools';

/** Safes of the safe heist. */
export enum SafeType {
  Regular,
  Secret,
}
export const SafeTypeTools = enumTools('SafeType', SafeType);
