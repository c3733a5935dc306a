import { list, record, string } from '#core/records/fields';

export class MegaBonusSegment {
  value = 0;
  weight = 0;
  multiplier = 0;
  segmentId = 0;
  specialSegment = false;
}

/** One spin of the mega bonus. */
export class SpinResult {
  totalAmount = 0;
  megaBonusAmount = 0;
  friendsBonusAmount = 0;
  bonusSegments = list(MegaBonusSegment);
  winId = 0;
  friendsPercent = 0;
  bonusId = 0;
}

export class SuperBonusInnerWheelResponse {
  wedgeId = 0;
  multiplier = 0;
  type = string();
}

export class SuperBonusOuterWheelResponse {
  wedgeId = 0;
  coins = 0;
  type = string();
  hasDice = false;
}

export class DiceInfoResponse {
  scoreAccumulation = 0;
  rollOutcome = 0;
  target = 0;
  expirationTs = 0;
  timerInSeconds = 0;
  status = string();
  jackpotPrize = 0;
}

/** Both wheels, and how the dice game stands. */
export class SuperBonusInfoResponse {
  innerWedges = list(SuperBonusInnerWheelResponse);
  outerWedges = list(SuperBonusOuterWheelResponse);
  diceInfo = record(DiceInfoResponse);
}

export class JackpotInfoResponse {
  status = string();
  jackpotAddition = 0;
  jackpotPrize = 0;
  nextJackpotAddition = 0;
}

export class DiceRollRewardResponse {
  rollOutcome = 0;
  secondsAddedForRoll = 0;
  jackpotInfo = record(JackpotInfoResponse);
}

/** What one spin of the super bonus gave. */
export class SpinReward {
  innerWedge = record(SuperBonusInnerWheelResponse);
  outerWedge = record(SuperBonusOuterWheelResponse);
  coinReward = 0;
  diceRollReward = record(DiceRollRewardResponse);
}

export class SuperBonusSpinResult extends SpinResult {
  innerWedge = record(SuperBonusInnerWheelResponse);
  outerWedge = record(SuperBonusOuterWheelResponse);
  coinReward = 0;
  diceRollReward = record(DiceRollRewardResponse);
  nextGoldenWedgeIds = list(Number);
  spinReward = record(SpinReward);
  wheelSettings = record(SuperBonusInfoResponse);
}

export class SuperBonusTargetDto {
  spinCount = 0;
  targetSpinCount = 0;
  /** The smallest bet that counts. */
  minBet = 0;
}

export class SuperBonusCooldownDto {
  /** The time that is left of the cooldown. */
  cooldownTimerMs = 0;
  expressBonusEndTs = 0;
}

export class SuperBonusStateDto extends SuperBonusCooldownDto {
  extraReward = false;
  superBonusTarget = record(SuperBonusTargetDto);
}
