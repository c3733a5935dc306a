import { enumTools } from '#core/records/enumTools';

/** Bonuses that grow with time. */
export enum AccumulativeBonusType {
  Undefined,
  PalaceTimeBonus,
}
export const AccumulativeBonusTypeTools = enumTools('AccumulativeBonusType', AccumulativeBonusType);
