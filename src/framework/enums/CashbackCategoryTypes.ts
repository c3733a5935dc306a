import { enumTools } from '#core/records/enumTools';

/** Categories of a cashback SKU. */
export enum CashbackCategoryTypes {
  LoseSpin,
  Leprechaun,
  PetWashMe,
  Zazo,
}
export const CashbackCategoryTypesTools = enumTools('CashbackCategoryTypes', CashbackCategoryTypes);
