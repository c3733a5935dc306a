import { enumTools } from '#core/records/enumTools';

/** Bonus games outside a machine. Sent and stored by name. */
export enum ExternalBonusGameType {
  Undefined,
  CorbelotTheMagnificent_freeSpins,
  CorbelotTheMagnificent_jackpot,
  CorbelotTheMagnificent_superbonus,
  CorbelotMaas_freeSpins,
  CorbelotMaas_jackpot,
  CorbelotMaas_superbonus,
  DudezurUrivedeWheelBonus,
  DudezurUrivedePickBonus,
  RidozovaZiVadIzevoMfe,
  ZeroVuViDado_Mountain1Mfe,
  ZeroVuViDado_Mountain2Mfe,
  ZeroVuViDado_Mountain3Mfe,
  ZadozoduVazurirBonus,
  DedeZezoWheelBonus,
  DedeZezoPickBonus,
  VazavuWheelBonus,
  VazavuPickBonus,
  Slot283Bonus,
  Slot311Bonus,
  Slot333Bonus,
  Slot343Bonus,
}
export const ExternalBonusGameTypeTools = enumTools('ExternalBonusGameType', ExternalBonusGameType);
