import { int, json, list, record } from '#core/records/fields';
import { ExtraWinType } from '../../framework/core/answers/ExtraWinType';

export class BonusPositionPrize {
  constructor(
    public position = int(),
    public prizeType = int(),
    public prizeValue = 0,
  ) {}
}
export class BonusJackpotPrizesResult {
  jackpotId = int();
  bonusGamePrizes = list(Number, []);
  winAmount = 0;
}
export class BonusCurrentGameWins {
  constructor(
    public currentGameFreeSpinsWin = 0,
    public currentGameCoinsWin = 0,
    public currentGameJackpotsWin = 0,
  ) {}
}
export class BonusTotalWins {
  constructor(
    public totalFreeSpinsWin = 0,
    public totalCoinsWin = 0,
    public totalJackpotsWin = 0,
  ) {}
}
export class BonusWinsModel {
  currentWinsModel = record(BonusCurrentGameWins);
  totalWinModel = record(BonusTotalWins);
  totalWin = 0;
  currentGameTotalWin = 0;
}
export class BonusGameWinsDto {
  freeSpinsCountWin = 0;
  coinsWin = 0;
  jackpotsWin = 0;
}
export class BonusWinsDto {
  currentWins = record(BonusGameWinsDto);
  totalWins = record(BonusTotalWins);
  totalWin = 0;
  currentWin = 0;
}
export class BonusPickResult {
  constructor(
    public picks = list(json.any, []),
    public isCompleted = false,
    public winInfo = json(),
    public unpickedItems = list(json.any, []),
    public winType = '',
  ) {}
}
export enum BonusWheelPrizeType {
  Respins,
  Coins,
  Jackpot,
}
export class BonusWheelSection {
  constructor(
    public sectionNumber = int(),
    public prizeType = BonusWheelPrizeType.Respins,
  ) {}
}
export class BonusRespinMultiplier {
  constructor(
    public respinCount = int(),
    public wheelMultiplier = 0,
  ) {}
}
export class BonusCoinsJackpotWin {
  jackpotAmount = 0;
  coinAmount = 0;
  winType = ExtraWinType.Normal;
}
export class BonusFeatureItem {
  feature = int();
  active = false;
  selected = false;
  states = list(String, []);
  order = int();
}
