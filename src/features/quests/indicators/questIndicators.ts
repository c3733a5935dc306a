import { handles, on } from '#core/bus/handles';
import { awaitedLater, guardAsync } from '#core/tasks/tasks';
import { QuestCenterTab } from '../../common/quests/questCenterRecords';
import * as told from '../../common/quests/questEvents';
import { Challenges2QuestType, type QuestModel, QuestModelExtensions } from '../../common/quests/questModels';
import { BonusIndicatorUiControl, ChaseIndicatorUiControl, DailyIndicatorUiControl } from './indicatorControls';
import { BonusQuestDataComponent, ChaseQuestDataComponent, DailyQuestDataComponent } from './questDataComponents';
import { QuestIndicatorControllerBase } from './QuestIndicatorControllerBase';
import {
  messageType,
  QuestIndicatorMessageTypeHelperMessageTypes as MessageTypes,
  type QuestIndicatorPanelParams,
  SidePanelNodeType,
} from './questIndicatorRecords';

const { isChase, isClaimable, isDaily, isProbability } = QuestModelExtensions;

export class DailyQuestIndicatorController extends QuestIndicatorControllerBase {
  override readonly handle = handles(
    this,
    on(told.Challenges2QuestProgressUpdatedEvent, this.handleChallenges2QuestProgressUpdatedEvent),
    on(told.Challenges2AllCollectedEvent, this.handleChallenges2AllCollectedEvent),
    on(told.Challenges2ActiveQuestSwappedEvent, this.handleChallenges2ActiveQuestSwappedEvent),
    on(told.Challenges2TimerExpiredEvent, () => this.enqueueUpdate()),
  );

  constructor(params: QuestIndicatorPanelParams) {
    super(params, {
      view: DailyIndicatorUiControl,
      data: DailyQuestDataComponent,
      node: SidePanelNodeType.Daily,
      tab: QuestCenterTab.Daily,
      label: QuestCenterTab[QuestCenterTab.Daily],
    });
  }

  protected onAutoClaim(event: told.Challenges2AutoClaimEvent) {
    this.log.info('Challenges2AutoClaimEvent received. Enqueueing autoClaimQuestAsync');
    this.enqueueAutoClaim(event, async () => {
      await this.updateIndicatorAsync();
      if (!event.nextQuest || !this.dataComponent.hasQuests) return;
      this.enable();
      await this.executeUpdateAndShowToasterAsync(event.nextQuest);
    });
  }

  private handleChallenges2QuestProgressUpdatedEvent({ quest }: told.Challenges2QuestProgressUpdatedEvent) {
    if (!isDaily(quest)) return;
    this.log.info(
      `Challenges2QuestProgressUpdatedEvent received for Quest.InstanceId ${quest.instanceId} . Enqueueing setProgressAsync`,
    );
    this.enqueueProgress(() => this.setProgressAsync(quest));
  }

  private handleChallenges2AllCollectedEvent() {
    this.log.info(
      'Challenges2AllCollectedEvent received. Setting ready to be replaced and enqueueing removeIndicatorAsync',
    );
    this.setReadyToBeReplaced();
    this.enqueueMessage(MessageTypes.REMOVE_INDICATOR, () => this.removeIndicatorAsync());
  }

  private handleChallenges2ActiveQuestSwappedEvent({ quest }: told.Challenges2ActiveQuestSwappedEvent) {
    this.log.info('Challenges2ActiveQuestSwappedEvent received. Enqueueing updateIndicatorAsync');
    this.enqueueMessage(MessageTypes.UPDATE_INDICATOR, async () => {
      await this.updateIndicatorAsync();
      await this.executeUpdateAndShowToasterAsync(quest);
    });
  }
}

export class BonusQuestIndicatorController extends QuestIndicatorControllerBase {
  override readonly handle = handles(
    this,
    on(told.Challenges2QuestProgressUpdatedEvent, this.handleChallenges2QuestProgressUpdatedEvent),
    on(told.ProbabilityQuestFailedEvent, this.handleProbabilityQuestFailedEvent),
    on(told.Challenges2TimerExpiredEvent, this.handleChallenges2TimerExpiredEvent),
  );
  private lastFailure: told.ProbabilityQuestFailedEvent | undefined;
  /** False from the moment a quest can be claimed until the next one shows. */
  isNextMissionPrepared = true;

  constructor(params: QuestIndicatorPanelParams) {
    super(params, {
      view: BonusIndicatorUiControl,
      data: BonusQuestDataComponent,
      node: SidePanelNodeType.Bonus,
      tab: QuestCenterTab.Daily,
      label: Challenges2QuestType[Challenges2QuestType.Probability],
    });
  }

  override async updateIndicatorAsync() {
    await super.updateIndicatorAsync();
    this.isNextMissionPrepared = !this.canClaimQuest;
  }

  protected onAutoClaim(event: told.Challenges2AutoClaimEvent) {
    this.log.info('Challenges2AutoClaimEvent received. Enqueueing autoClaim');
    this.enqueueAutoClaim(event, () => this.updateIndicatorAsync());
  }

  protected override handleChallenges2QuestStateUpdatedEvent(event: told.Challenges2QuestStateUpdatedEvent) {
    if (!isProbability(event.quest)) return;
    this.log.info('Challenges2QuestStateUpdatedEvent received.');
    if (!this.dataComponent.hasQuests || !isClaimable(event.quest)) {
      return super.handleChallenges2QuestStateUpdatedEvent(event);
    }
    this.log.info('Challenges2QuestStateUpdatedEvent received. Enqueueing showClaimButtonAsync');
    this.disable();
    this.enqueueProgress(() => this.showClaimButtonAsync());
    this.isNextMissionPrepared = false;
  }

  private handleChallenges2QuestProgressUpdatedEvent({ quest }: told.Challenges2QuestProgressUpdatedEvent) {
    if (!isProbability(quest)) return;
    this.log.info('Challenges2QuestProgressUpdatedEvent received.');
    if (!this.dataComponent.hasQuests) return;
    const failure = messageType(MessageTypes.MISSION_FAILED, this.sidePanelNodeType);
    if (this.view.isRead || !this.messageQueue.isExecutingMessageOfType(failure)) this.updateToasterContent(quest);
    this.log.info('Enqueueing setProgressAsync');
    this.enqueueProgress(() => this.setProgressAsync(quest));
  }

  /** Free spins may miss the quest several times, and then go on with it, before the player can be told. */
  private handleProbabilityQuestFailedEvent(failure: told.ProbabilityQuestFailedEvent) {
    this.log.info('ProbabilityQuestFailedEvent received. Enqueueing missionFailed');
    this.lastFailure = failure;
    this.enqueueToasterAction(MessageTypes.MISSION_FAILED, async (token) => {
      await this.whenToastersClosedAsync(token);
      const isNextTryOn = this.canClaimQuest || !!this.dataComponent.currentQuest?.target.achieved;
      if (failure !== this.lastFailure || isNextTryOn) return;
      await this.sidePanel.expandPanelAsync();
      await this.view.showFailToasterAsync(token, this.disposeToken);
    });
  }

  private handleChallenges2TimerExpiredEvent() {
    const isVisible = this.isIndicatorInSidePanel();
    this.log.info(`Challenges2TimerExpiredEvent received. | BonusIndicatorVisible = ${isVisible}`);
    if (!isVisible) return;
    this.log.info(
      'Challenges2TimerExpiredEvent received. Setting ready to be replaced and enqueueing removeIndicatorAsync',
    );
    this.setReadyToBeReplaced();
    this.enqueueMessage(MessageTypes.REMOVE_INDICATOR, async () => {
      using _ = await this.sidePanel.holdPanelExpandedAsync();
      await this.removeIndicatorAsync();
    });
  }
}

export class ChaseQuestIndicatorController extends QuestIndicatorControllerBase {
  override readonly handle = handles(
    this,
    on(told.Challenges2QuestProgressUpdatedEvent, this.handleChallenges2QuestProgressUpdatedEvent),
    on(told.Challenges2SpecialStateUpdateEvent, this.handleChallenges2SpecialStateUpdateEvent),
    on(told.ChaseTimerExpiredEvent, this.handleChaseTimerExpiredEvent),
  );

  constructor(params: QuestIndicatorPanelParams) {
    super(params, {
      view: ChaseIndicatorUiControl,
      data: ChaseQuestDataComponent,
      node: SidePanelNodeType.Chase,
      tab: QuestCenterTab.Chase,
      label: Challenges2QuestType[Challenges2QuestType.Special],
    });
  }

  protected onAutoClaim(event: told.Challenges2AutoClaimEvent) {
    this.log.info('Challenges2AutoClaimEvent received. Enqueueing autoClaimQuestAsync');
    const { currentQuest } = this.dataComponent;
    if (event.rewards.isEmpty && currentQuest && this.canClaimQuest) {
      this.runAndForget(this.onAutoClaimWithoutRewardsAsync(currentQuest), 'Could not claim the quest');
    } else {
      this.enqueueAutoClaim(event, () => this.updateIndicatorAsync());
    }
  }

  /** The server has finished the quest, but left its prize to a claim. */
  private async onAutoClaimWithoutRewardsAsync(quest: QuestModel) {
    this.beginAutoClaim();
    this.stopTimer();
    try {
      const done = awaitedLater(this.view.showDoneMissionAsync(this.disposeToken));
      await this.sidePanel.expandPanelAsync();
      await done;
      await this.claimRewardAsync(quest);
    } finally {
      this.endAutoClaim();
    }
  }

  private handleChallenges2QuestProgressUpdatedEvent({ quest }: told.Challenges2QuestProgressUpdatedEvent) {
    if (!isChase(quest)) return;
    this.log.info('Challenges2QuestProgressUpdatedEvent received. Enqueueing setProgressAsync');
    this.enqueueProgress(() => this.setProgressAsync(quest));
  }

  private handleChallenges2SpecialStateUpdateEvent({ specialExists }: told.Challenges2SpecialStateUpdateEvent) {
    this.log.info(`Challenges2SpecialStateUpdateEvent received. SpecialExists = ${specialExists}`);
    this.enqueueMessage(MessageTypes.REMOVE_INDICATOR, async () => {
      if (!specialExists) await this.removeIndicatorAsync();
    });
    if (specialExists) this.enqueueUpdate();
  }

  private handleChaseTimerExpiredEvent() {
    this.enqueueMessage(MessageTypes.REMOVE_INDICATOR, () =>
      guardAsync(this, 'Error occurred while removing Chase Indicator', () => this.removeIndicatorAsync()),
    );
  }
}

/** Offers a finished quest for a while, and then leaves until the next one. */
export class LobbyDailyQuestIndicatorController extends DailyQuestIndicatorController {
  private offeredId: string | undefined;

  override async updateIndicatorAsync() {
    const { currentQuest } = this.dataComponent;
    if (this.offeredId && currentQuest?.instanceId === this.offeredId && isClaimable(currentQuest)) return;
    await super.updateIndicatorAsync();
    if (currentQuest && isClaimable(currentQuest)) this.offer(currentQuest);
  }

  private offer({ instanceId }: QuestModel) {
    this.offeredId = instanceId;
    this.startAutoCloseTimer();
  }
}
