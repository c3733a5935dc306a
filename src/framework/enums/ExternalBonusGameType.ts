import { enumTools } from '#core/records/enumTools';

/** Bonus games outside a machine. Sent and stored by name. */
export enum ExternalBonusGameType {
  Undefined = 0,
  CorbelotTheMagnificent_freeSpins = 1,
  CorbelotTheMagnificent_jackpot = 2,
  CorbelotTheMagnificent_superbonus = 3,
  CorbelotMaas_freeSpins = 4,
  CorbelotMaas_jackpot = 5,
  CorbelotMaas_superbonus = 6,
  DudezurUrivedeWheelBonus = 7,
  DudezurUrivedePickBonus = 8,
  RidozovaZiVadIzevoMfe = 9,
  ZeroVuViDado_Mountain1Mfe = 10,
  ZeroVuViDado_Mountain2Mfe = 11,
  ZeroVuViDado_Mountain3Mfe = 12,
  ZadozoduVazurirBonus = 13,
  DedeZezoWheelBonus = 14,
  DedeZezoPickBonus = 15,
  VazavuWheelBonus = 16,
  VazavuPickBonus = 17,
  Slot283Bonus = 18,
  Slot311Bonus = 19,
  Slot333Bonus = 20,
  Slot343Bonus = 21,
}
export const ExternalBonusGameTypeTools = enumTools('ExternalBonusGameType', ExternalBonusGameType);
