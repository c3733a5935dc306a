import { enumTools } from '#core/records/enumTools';
import { enumOf, list } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export enum XBlastGameItemType {
  Unknown = 0,
  Empty = 1,
  Reward = 2,
  FinalReward = 3,
}
export const XBlastGameItemTypeTools = enumTools('XBlastGameItemType', XBlastGameItemType);

export class XBlastGameItem {
  position = 0;
  type = enumOf(XBlastGameItemTypeTools, XBlastGameItemType.Unknown);
  rewards = list(SkuReward);
}

export class XBlastCycleRewards {
  id = 0;
  cycleId = 0;
  finalRewards = list(SkuReward);
}
