import { enumTools } from '#core/records/enumTools';
import { enumOf, string, transient } from '#core/records/fields';
import { BaseResponse } from '../pipeline/BaseResponse';
import type { SkuRewards } from '../rewards/SkuRewards';

/** What a spot of the infinity board holds. */
export enum InfinityChallengeSpinOption {
  Unknown = 0,
  Mission = 1,
  MegaMission = 2,
  Finish = 3,
  BundleReward = 4,
  ProgressReducer = 5,
}
export const InfinityChallengeSpinOptionTools = enumTools('InfinityChallengeSpinOption', InfinityChallengeSpinOption);

export class InfinityBoardSpot {
  position = 0;
  bundleId = 0;
  optionType = enumOf(InfinityChallengeSpinOptionTools, InfinityChallengeSpinOption.Unknown);
  /** The rewards of the bundle, once the board has read them. */
  rewards = transient<SkuRewards | undefined>(undefined);
}

export class InfinityChest {
  id = 0;
  count = 0;
  bundleId = 0;
  chestType = transient(0);
}

export class InfinitySkipCardBundle extends BaseResponse {
  bundleId = 0;
  badgeUrl = string();
  skipCardsCount = 0;
}
