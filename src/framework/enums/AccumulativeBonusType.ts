import { enumTools } from '#core/records/enumTools';

/** Bonuses that grow with time. */
export enum AccumulativeBonusType {
  Undefined = 0,
  PalaceTimeBonus = 1,
}
export const AccumulativeBonusTypeTools = enumTools('AccumulativeBonusType', AccumulativeBonusType);
