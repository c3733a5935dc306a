import { enumTools } from '#core/records/enumTools';

/** What an option pays for. */
export enum PaymentType {
  Coins,
  FreeSpins,
  PetGamePass,
  SecretSafe,
  SuperBonusRespin,
  CashbackLeprechaun,
  XpMultiplier,
  GenericPage,
  GenericPageUpsell,
  ExtraPicks,
  QuestGamePass,
  Boost,
  SnapsBoosters,
  PetAccessory,
  PetWheelRespin,
  TreatPoints,
  Tokens,
  PalaceGoldies,
  SkipMissionCard,
  StdTiles,
  ZazoEarly,
  Zazo,
  ExtraWheels,
  PachinkoReplay,
  PowerPlay,
  ZuviZezoravavBooster,
}
export const PaymentTypeTools = enumTools('PaymentType', PaymentType);
