import { enumTools } from '#core/records/enumTools';

/** 0 is no member: it stands for a mission whose type the server has not named. */
export enum MissionTypeId {
  GetXBigWins = 1,
  GetXBonusGames = 2,
  GetXMegaWins = 3,
  GetXRoundsOfScatterFreeSpins = 4,
  LevelUpXTimes = 5,
  PlayXSpinOnYBetOrAbove = 6,
  PlayXSpinsOnMaxBet = 7,
  SpinXSpins = 8,
  WinSumOfXCoinsFromBigWins = 9,
  WinSumOfXCoinsFromBonusGames = 10,
  WinSumOfXCoinsFromFreeSpinRounds = 11,
  WinSumOfXCoinsFromMegaWins = 12,
  WinSumOfXCoinsFromSpins = 13,
  WinXCoinsInSingleSpin = 14,
}
export const MissionTypeIdTools = enumTools('MissionTypeId', MissionTypeId);
