import { enumTools } from '#core/records/enumTools';
import { enumOf, string, transient } from '#core/records/fields';
import { BaseResponse } from '../pipeline/BaseResponse';
import type { SkuRewards } from '../rewards/SkuRewards';

/** What a spot of the infinity board holds. */
export enum InfinityChallengeSpinOption {
  Unknown,
  Mission,
  MegaMission,
  Finish,
  BundleReward,
  ProgressReducer,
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
