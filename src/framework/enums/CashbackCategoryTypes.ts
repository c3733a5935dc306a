import { enumTools } from '#core/records/enumTools';

/** Categories of a cashback SKU. */
export enum CashbackCategoryTypes {
  LoseSpin = 0,
  Leprechaun = 1,
  PetWashMe = 2,
  Zazo = 3,
}
export const CashbackCategoryTypesTools = enumTools('CashbackCategoryTypes', CashbackCategoryTypes);
