import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { QuestModel } from '../../common/quests/questModels';
import type { Challenges2IndicatorController } from '../indicators/Challenges2IndicatorController';

export const questsTutorialName = 'Challenges2';

/** Each has the number under which the server counts it. */
export enum Challenges2WalkthroughSteps {
  None,
  MainPage,
  CompleteDailyQuest,
  MachineBonusGame,
}
export enum Challenges2WalkthroughType {
  FromLobby,
  FromMachine,
}

export class Challenges2WalkthroughParams {
  constructor(
    readonly step = Challenges2WalkthroughSteps.None,
    /** What the server has paid for the quest unasked. The walkthrough then shows this prize in place of the claim. */
    readonly previousQuestSkuRewards?: SkuRewards,
    /** The machine's indicator, which such a walkthrough borrows. */
    readonly indicatorController?: Challenges2IndicatorController,
    readonly coinsAnimationContainer?: ContainerNode,
    readonly paidQuest?: QuestModel,
  ) {}
}

export class Challenges2WalkthroughSubStageParams {
  constructor(
    readonly type = Challenges2WalkthroughType.FromLobby,
    readonly parameters = new Challenges2WalkthroughParams(),
  ) {}
}
