import { enumTools } from '#core/records/enumTools';

/** Kinds of prizes in bonus games. */
export enum BonusPrizeType {
  ADDITIONAL_PICKS = 0,
  COINS = 1,
  JACKPOT = 2,
  FREE_SPINS = 3,
  BONUS_PROGRESS = 4,
}
export const BonusPrizeTypeTools = enumTools('BonusPrizeType', BonusPrizeType);
