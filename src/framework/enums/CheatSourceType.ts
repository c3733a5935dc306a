import { enumTools } from '#core/records/enumTools';

/** Where a developer's cheat comes from. */
export enum CheatSourceType {
  CheatValue,
  UserSave,
  ScfCheat,
}
export const CheatSourceTypeTools = enumTools('CheatSourceType', CheatSourceType);
