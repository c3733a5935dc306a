import { enumTools } from '#core/records/enumTools';

export enum CashbackType {
  Unknown = 0,
  LoseSpins = 1,
  MaxWin = 2,
  XLWins = 3,
  Leprechaun = 4,
  PetWashMe = 5,
  Zazo = 6,
}
export const CashbackTypeTools = enumTools('CashbackType', CashbackType);
