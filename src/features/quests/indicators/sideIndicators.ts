import { ViewController, type ViewSettings } from '#app/ui/controllers/ViewController';
import { handles, on } from '#core/bus/handles';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { SwipeDirection } from '#engine/nodes/events';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { OpenChaseTabEvent, OpenDailyTabEvent, QuestCenterOpenSource } from '../../common/quests/questCenterRecords';
import * as told from '../../common/quests/questEvents';
import { Challenges2QuestType, type QuestModel, QuestModelExtensions } from '../../common/quests/questModels';
import { IChallenges2DataProviderReader } from '../../common/quests/questServices';
import { Challenges2FeatureController } from '../Challenges2FeatureController';
import { QuestIndicatorExceptionHandler } from '../questErrors';
import { QuestPopupsManager } from '../QuestPopupsManager';
import {
  BonusIndicatorUiControl,
  ChaseIndicatorUiControl,
  DailyIndicatorUiControl,
  type QuestIndicatorUiControlBase,
} from './indicatorControls';
import type { QuestSidePanelControllerBase } from './sidePanels';

const { isActive, isClaimable, isExpired } = QuestModelExtensions;
const SHOW_CLAIMABLE_DAILY_QUEST_LOBBY_INDICATOR_MILLISECONDS = 30 * SECOND;

export interface QuestIndicatorParams {
  readonly sidePanel: QuestSidePanelControllerBase;
}

/** Shows the current quest of one kind in a side panel, and leaves the panel while there is none. */
export abstract class QuestIndicatorControllerBase extends ViewController<QuestIndicatorUiControlBase> {
  override readonly handle = handles(
    this,
    ...[
      told.Challenges2QuestProgressUpdatedEvent,
      told.Challenges2QuestStateUpdatedEvent,
      told.Challenges2AutoClaimEvent,
      told.Challenges2SpecialStateUpdateEvent,
      told.Challenges2AllCollectedEvent,
      told.Challenges2TimerExpiredEvent,
      told.ChaseTimerExpiredEvent,
    ].map((type) => on<object>(type, () => this.enqueueUpdate())),
    on(told.Challenges2QuestsUpdatedEvent, ({ quest, skipToaster }) =>
      this.enqueueUpdate(!skipToaster && quest?.questType === this.questType ? 'NewMission' : undefined),
    ),
    on(told.Challenges2ActiveQuestSwappedEvent, ({ quest }) =>
      this.enqueueUpdate(quest.questType === this.questType ? 'NewMission' : undefined),
    ),
    on(
      told.ProbabilityQuestFailedEvent,
      ({ quest }) => quest.questType === this.questType && this.enqueueUpdate('Failed'),
    ),
  );
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly popups = inject(QuestPopupsManager);
  private readonly feature = inject(Challenges2FeatureController);
  private readonly features = inject(IFeaturesChecker);

  constructor(
    private readonly params: QuestIndicatorParams,
    private readonly questType: Challenges2QuestType,
    view: ViewSettings<QuestIndicatorUiControlBase>['view'],
  ) {
    super({ view, errors: QuestIndicatorExceptionHandler });
  }

  get questIndicator() {
    return this.view;
  }
  get currentQuest() {
    const quest = this.provider.getQuestByType(this.questType);
    return (isActive(quest) || isClaimable(quest)) && !isExpired(quest) ? quest : undefined;
  }

  protected onQuestShown?(quest: QuestModel): void;
  protected override onRun() {
    const { view } = this;
    view.listenToInput();
    view.indicatorClicked.add(this.onIndicatorClicked, this, 'Could not claim the quest');
    view.toasterCtaClicked.add(this.onQuestIndicatorToasterCtaClicked, this);
    view.indicatorSwiped.add(
      ({ direction }) => direction === SwipeDirection.Right && this.params.sidePanel.onSwipedAsync(),
      this,
      'Something went wrong when trying to swipe the indicator.',
    );
    this.enqueueUpdate();
  }

  private async onIndicatorClicked() {
    const quest = this.currentQuest;
    if (quest && isClaimable(quest)) return this.popups.claimAsync(quest);
    for (const other of this.params.sidePanel.getIndicators()) if (other !== this) other.view.hideToaster();
    this.view.toggleToaster();
  }
  private onQuestIndicatorToasterCtaClicked() {
    const isChase = this.questType === Challenges2QuestType.Special;
    const tab = isChase ? FeatureType.QuestCenterChaseTab : FeatureType.QuestCenterDailyTab;
    if (!this.features.isEnabledAll([FeatureType.QuestCenterMainFeature, tab]))
      this.feature.openChallenges2(BlockingActionSource.UserClick);
    else this.events.sendMessage(new (isChase ? OpenChaseTabEvent : OpenDailyTabEvent)(QuestCenterOpenSource.Machine));
  }
  protected enqueueUpdate(toaster?: 'NewMission' | 'Failed') {
    const { sidePanel } = this.params;
    sidePanel.messageQueue.enqueueAsyncMessage(
      toaster === 'Failed' ? 'MISSION_FAILED' : 'UPDATE_INDICATOR',
      async () => {
        const quest = this.currentQuest;
        if (!quest) return sidePanel.sorting.removeIndicatorAsync(this.view, this.disposeToken);
        this.view.showQuest(quest);
        if (isClaimable(quest)) await sidePanel.expandPanelAsync();
        await sidePanel.showIndicatorAsync(this.view);
        if (toaster) this.view.openToaster(toaster);
        this.onQuestShown?.(quest);
      },
    );
  }
}

export class DailyQuestIndicatorController extends QuestIndicatorControllerBase {
  constructor(params: QuestIndicatorParams) {
    super(params, Challenges2QuestType.Daily, DailyIndicatorUiControl);
  }
}
export class BonusQuestIndicatorController extends QuestIndicatorControllerBase {
  constructor(params: QuestIndicatorParams) {
    super(params, Challenges2QuestType.Probability, BonusIndicatorUiControl);
  }
}
export class ChaseQuestIndicatorController extends QuestIndicatorControllerBase {
  constructor(params: QuestIndicatorParams) {
    super(params, Challenges2QuestType.Special, ChaseIndicatorUiControl);
  }
}
export { ChaseQuestIndicatorController as LobbyChaseQuestIndicatorController };

/** Offers a finished quest for a while, and then leaves until the next one. The page still has its claim. */
export class LobbyDailyQuestIndicatorController extends DailyQuestIndicatorController {
  private readonly autoCloseTimer = this.owns(new CountdownWrapper());
  private offeredId: string | undefined;
  private closedId: string | undefined;

  override get currentQuest() {
    const quest = super.currentQuest;
    return quest?.instanceId === this.closedId ? undefined : quest;
  }

  protected override onQuestShown(quest: QuestModel) {
    if (isClaimable(quest) && quest.instanceId !== this.offeredId) this.startAutoCloseTimer(quest);
  }
  private startAutoCloseTimer({ instanceId }: QuestModel) {
    this.offeredId = instanceId;
    this.autoCloseTimer.initialize(undefined, SHOW_CLAIMABLE_DAILY_QUEST_LOBBY_INDICATOR_MILLISECONDS, () => {
      this.closedId = instanceId;
      this.enqueueUpdate();
    });
  }
}
