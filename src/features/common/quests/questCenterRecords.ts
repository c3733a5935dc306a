import { StageParams } from '#app/stages/params/StageParams';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { Challenges2BarModel, QuestModel } from './questModels';

export enum QuestCenterTab {
  Binge,
  Daily,
  Chase,
  Flash,
}
export enum QuestCenterOpenSource {
  InApp,
  Machine,
  Feature,
}

export class QuestCenterOpenSourceInfo {
  constructor(
    readonly openSource = QuestCenterOpenSource.InApp,
    readonly inAppId = 0,
  ) {}
}
export class OpenDailyTabEvent {
  constructor(readonly source: QuestCenterOpenSource) {}
}
export class OpenChaseTabEvent {
  constructor(readonly source: QuestCenterOpenSource) {}
}

export class QuestCenterOpenParameters {
  static readonly default = new QuestCenterOpenParameters();

  constructor(
    readonly questCenterTab = QuestCenterTab.Binge,
    readonly autoClose = false,
  ) {}

  toString() {
    return `Tab: ${QuestCenterTab[this.questCenterTab]}`;
  }
}
export class QuestCenterBingeOpenParameters extends QuestCenterOpenParameters {
  static override readonly default = new QuestCenterBingeOpenParameters();
  isAlreadyRun = false;
  bingeBarModel: Challenges2BarModel | undefined;

  constructor(
    readonly bingePointsGained = 0,
    /** 0 means that no milestone was reached. */
    readonly milestonePosition = 0,
    readonly isFinalMilestone = false,
    readonly shouldShowMilestone = false,
    autoClose = false,
  ) {
    super(QuestCenterTab.Binge, autoClose);
  }
}

export class QuestCenterMissionCompleteParams extends StageParams {
  constructor(
    readonly questModel: QuestModel,
    readonly isQuestCenterOpen = false,
    /** What the server has paid unasked. Without it the quest is still to be claimed. */
    readonly autoClaimedRewards?: SkuRewards,
  ) {
    super();
  }
}

export class MultiplierAmountRecord {
  amount = 0;
  autoFilled = false;
  multiplierValue = 0;
}
