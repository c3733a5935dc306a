import { enumTools } from '#core/records/enumTools';

/** 0 is no member: it stands for a mission whose type the server has not named. */
export enum MissionTypeId {
  GetXBigWins = 1,
  GetXBonusGames,
  GetXMegaWins,
  GetXRoundsOfScatterFreeSpins,
  LevelUpXTimes,
  PlayXSpinOnYBetOrAbove,
  PlayXSpinsOnMaxBet,
  SpinXSpins,
  WinSumOfXCoinsFromBigWins,
  WinSumOfXCoinsFromBonusGames,
  WinSumOfXCoinsFromFreeSpinRounds,
  WinSumOfXCoinsFromMegaWins,
  WinSumOfXCoinsFromSpins,
  WinXCoinsInSingleSpin,
}
export const MissionTypeIdTools = enumTools('MissionTypeId', MissionTypeId);
