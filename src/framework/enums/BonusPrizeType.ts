import { enumTools } from '#core/records/enumTools';

/** Kinds of prizes in bonus games. */
export enum BonusPrizeType {
  ADDITIONAL_PICKS,
  COINS,
  JACKPOT,
  FREE_SPINS,
  BONUS_PROGRESS,
}
export const BonusPrizeTypeTools = enumTools('BonusPrizeType', BonusPrizeType);
