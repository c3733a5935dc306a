import { int, list, nullable, record, string } from '#core/records/fields';

export class RewardWheelWedge {
  id = 0;
  bundleId = 0;
  jackpot = false;
  jackpotType = string();
}

export class RewardWheelInfo {
  id = 0;
  assetId = nullable(Number);
  wedges = list(RewardWheelWedge);
  /** The wedge that the wheel must stop on. */
  winnerWedge = record(RewardWheelWedge);
  type = string();
}

export class WheelInfoDto {
  id = int();
  assetId = int();
  type = string();
  wedges = list(RewardWheelWedge);
}
