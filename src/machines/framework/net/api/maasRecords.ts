import { int, list, map, record, string } from '#core/records/fields';
import { StartGameResponseDto } from './gameRecords';
import { NextRouteModel, SpinResponseDto } from './gameRecords';

// The answers of the machine service, and their parts.

export class ProgressStateDto {
  current = 0;
  target = 0;
  checkPoints = list(Number, []);
  /** The check points that the player has passed. */
  userCheckPoints = list(Number, []);
}

export class ProgressUpdateDto {
  delta = 0;
  total = 0;
  checkPointsDelta = list(Number);
  checkPointsTotal = list(Number);
}

/** Progress bars by their keys. */
export class ProgressDto {
  state = map(String, ProgressStateDto, new Map());
  update = map(String, ProgressUpdateDto, new Map());
}

export class CommunalJackpotBonusDto {
  jackpotId = int();
  winAmount = 0;
}

export class FinishedSkuReward {
  rewardType = string();
}

/** A machine derives its own where the service tells more. */
export class MaasSpinResponseDto extends SpinResponseDto {
  route = record(NextRouteModel);
  progress = record(ProgressDto, new ProgressDto());
  communalJackpotsBonusModel = list(CommunalJackpotBonusDto, []);
  finishedSkuReward = record(FinishedSkuReward);

  get nextRoute() {
    return this.route?.alias;
  }
  get balanceInCoins() {
    return this.userStatus?.balanceInCoins;
  }
}

/** A machine derives its own where the service tells more. */
export class MaasStartGameResponseDto extends StartGameResponseDto {
  progress = record(ProgressDto, new ProgressDto());
}
