import { enumTools } from '#core/records/enumTools';

/** Variants of cashback. */
export enum CashbackType {
  Unknown,
  LoseSpins,
  MaxWin,
  XLWins,
  Leprechaun,
  PetWashMe,
  Zazo,
}
export const CashbackTypeTools = enumTools('CashbackType', CashbackType);
