import { enumTools } from '#core/records/enumTools';

/** Bonuses of the bonus service. The server sends the number. */
export enum NewUserBonusType {
  CONVERTER_DEFAULT_ZERO,
  Boost,
  CashbackLeprechaun,
  CashbackLoseSpins,
  CashbackMaxWin,
  CashbackXLWins,
  Compensation,
  GoldenWheel,
  VurevidBonus,
  VurevidFinalBonus,
  VurevidRaceBonus,
  MegaBonus,
  MultipliedHourlyBonus,
  PetWashMe,
  RegularWheel,
  SpecialBonus,
  WelcomeBonus,
  PalaceTimeBonus,
  SnapsPhoto,
  TournamentReward,
  /** For connecting the account to Weavepass. */
  WeavepassConnect,
}
export const NewUserBonusTypeTools = enumTools('NewUserBonusType', NewUserBonusType);
