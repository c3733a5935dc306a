import { enumTools } from '#core/records/enumTools';

/** Safes of the safe heist. */
export enum SafeType {
  Regular = 0,
  Secret = 1,
}
export const SafeTypeTools = enumTools('SafeType', SafeType);
