import { enumTools } from '#core/records/enumTools';

/** Bonuses of the bonus service. The server sends the number. */
export enum NewUserBonusType {
  CONVERTER_DEFAULT_ZERO = 0,
  Boost = 1,
  CashbackLeprechaun = 2,
  CashbackLoseSpins = 3,
  CashbackMaxWin = 4,
  CashbackXLWins = 5,
  Compensation = 6,
  GoldenWheel = 7,
  VurevidBonus = 8,
  VurevidFinalBonus = 9,
  VurevidRaceBonus = 10,
  MegaBonus = 11,
  MultipliedHourlyBonus = 12,
  PetWashMe = 13,
  RegularWheel = 14,
  SpecialBonus = 15,
  WelcomeBonus = 16,
  PalaceTimeBonus = 17,
  SnapsPhoto = 18,
  TournamentReward = 19,
  /** For connecting the account to Weavepass. */
  WeavepassConnect = 20,
}
export const NewUserBonusTypeTools = enumTools('NewUserBonusType', NewUserBonusType);
