import { enumTools } from '#core/records/enumTools';

/** Kinds of pushes of the boost mode. */
export enum BoostMessageType {
  BoostHistory,
  BonusPostProcess,
}
export const BoostMessageTypeTools = enumTools('BoostMessageType', BoostMessageType).parseNamesOnly();
