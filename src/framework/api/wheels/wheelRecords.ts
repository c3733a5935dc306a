import { int, list, string } from '#core/records/fields';

export class RewardWheelWedge {
  id = 0;
  bundleId = 0;
  jackpot = false;
  jackpotType = string();
}

export interface RewardWheelInfo {
  readonly id: number;
  readonly assetId: number | undefined;
  readonly wedges: readonly RewardWheelWedge[] | undefined;
  /** The wedge that the wheel must stop on. */
  readonly winnerWedge: RewardWheelWedge | undefined;
  readonly type: string;
}

export class WheelInfoDto {
  id = int();
  assetId = int();
  type = string();
  wedges = list(RewardWheelWedge);
}
