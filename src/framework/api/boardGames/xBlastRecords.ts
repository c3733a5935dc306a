import { enumTools } from '#core/records/enumTools';
import { enumOf, list } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export enum XBlastGameItemType {
  Unknown,
  Empty,
  Reward,
  FinalReward,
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
