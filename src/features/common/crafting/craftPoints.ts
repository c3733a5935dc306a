import { enumTools } from '#core/records/enumTools';
import { enumOf, list } from '#core/records/fields';
import { PointsProgressInfo } from '#framework/api/milestones/milestoneRecords';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { IAnimatedProgressBar } from '../progress/bar/bingeBarControls';
import { type MilestoneData, MilestoneBarModel } from '../progress/bar/milestoneModels';

/** Whose points they are. Those of the palace are its leaves. */
export enum CraftPointsType {
  Crafting = 0,
  Palace = 1,
}
export const CraftPointsTypeTools = enumTools('CraftPointsType', CraftPointsType);

/** The player's bar of one type. A full bar begins anew with the next round. */
export class CraftPointsUserState extends PointsProgressInfo {
  pointType = enumOf(CraftPointsTypeTools, CraftPointsType.Crafting);
}
/** A new bar was laid out. Each feature takes only the messages of its own type. */
export class CraftPointsInitEvent extends CraftPointsUserState {}
/** The player has earned points. The rewards of the milestones that they have reached are booked already. */
export class CraftPointsRewardEvent extends CraftPointsUserState {
  /** The balance before. */
  from = 0;
  rewards = list(SkuReward, []);
}

export class CraftPointsProgressModel extends MilestoneBarModel {
  constructor(
    balance = 0,
    milestones: readonly MilestoneData[] = [],
    round = 0,
    readonly from = 0,
    /** In milliseconds; none for a bar without an end. */
    readonly remainingTimer?: number,
    readonly rewards = new SkuRewards(),
  ) {
    super(balance, milestones, round);
  }
}

export interface ICraftPointsProgressBarUiControl extends IAnimatedProgressBar {
  hoursText: string;
  minutesText: string;
}
