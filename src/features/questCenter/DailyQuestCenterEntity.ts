import { OpenMachineEvent } from '#app/stages/stageEvents';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { fillOf } from '../common/progress/bar/milestoneModels';
import { QuestCenterTab } from '../common/quests/questCenterRecords';
import { QuestCenterEventStreamActions } from '../common/quests/questCenterServices';
import * as told from '../common/quests/questEvents';
import type { QuestModel } from '../common/quests/questModels';
import { questCenterDailyPage } from './QuestCenter.scene';
import { QuestCenterEntity } from './QuestCenterEntity';
import { QuestCenterMissionCardController } from './QuestCenterMissionCardController';
import { QuestCenterPaymentButtonController } from './QuestCenterPaymentButtonController';

const cardStep = 92;

export class QuestCenterDailyPageUiControl extends ui(SceneUiControlBase, questCenterDailyPage, {
  miniBingeBarClicked: 'miniBingeBarBtn',
}) {
  setCardCount(count: number) {
    const { cardsArea, emptyStates } = this.nodes;
    cardsArea.contentSize = { width: cardsArea.viewportSize.width, height: Math.max(0, count * cardStep - 8) };
    emptyStates.postStateMachineEvent(count ? 'Hide' : 'Show');
  }
}

/** The quests of the day, and below them the bonus quest. */
export class DailyQuestCenterEntity extends QuestCenterEntity<QuestCenterDailyPageUiControl> {
  readonly centerTabType = QuestCenterTab.Daily;
  override readonly handle = handles(
    this,
    ...[
      told.Challenges2QuestsUpdatedEvent,
      told.Challenges2QuestStateUpdatedEvent,
      told.Challenges2QuestProgressUpdatedEvent,
      told.Challenges2ActiveQuestSwappedEvent,
      told.ProbabilityQuestFailedEvent,
    ].map((type) => on<object>(type, () => this.redrawAsync(), 'Could not show the quests')),
    on(told.QuestCenterProgressReceivedEvent, this.showMiniBingeBar),
    on(told.Challenges2BarRegeneratedEvent, this.showMiniBingeBar),
  );
  private readonly controllers = inject(IControllerFactory);
  private readonly features = inject(IFeaturesChecker);
  private readonly drawing = this.owns(new LockWithCancellation());
  private cards: QuestCenterMissionCardController[] = [];

  constructor() {
    super(QuestCenterDailyPageUiControl);
  }
  get expirationDate() {
    return this.provider.quests?.dailyExpirationDate;
  }

  protected override async onInitializeAsync() {
    this.view.miniBingeBarClicked.add(() => this.redirected.emit(this.nextMilestonePosition), this);
    this.showMiniBingeBar();
    await this.redrawAsync();
    if (!this.features.isEnabled(FeatureType.Challenges2GamePass)) return;
    const button = this.controllers.createEx(QuestCenterPaymentButtonController).withContext(this.screen);
    this.addController(await button.withCanvas(this.view.nodes.getPrimeBtnHolder).buildAsync(this.disposeToken));
  }
  /** What was told while the page was built has not been heard. */
  protected override onRun() {
    this.runAndForget(this.redrawAsync(), 'Could not show the quests');
  }

  /** Cards whose quests stay are changed in place. */
  private async redrawAsync() {
    using _ = await this.drawing.lockAsync(this.disposeToken);
    const { quests, probabilityQuest } = this.provider;
    const isRunning = !!quests && quests.dailyExpirationDate.getTime() > Date.now();
    const shown = isRunning ? [...quests.dailyQuests, ...(probabilityQuest ? [probabilityQuest] : [])] : [];
    const isSame =
      shown.length === this.cards.length &&
      shown.every(({ instanceId }, index) => this.cards[index]!.questModel.instanceId === instanceId);
    if (isSame) shown.forEach((quest, index) => this.cards[index]!.updateDataComponent(quest));
    else {
      for (const card of this.cards.splice(0)) this.removeController(card);
      for (const [place, quest] of shown.entries()) this.cards.push(await this.createCardAsync(quest, place));
    }
    this.view.setCardCount(shown.length);
  }
  private async createCardAsync(quest: QuestModel, place: number) {
    const card = await this.controllers
      .createEx(QuestCenterMissionCardController, quest, place)
      .withCanvas(this.view.nodes.cardsPlaceholder)
      .withContext(this.screen)
      .buildAsync(this.disposeToken);
    card.letsGo.add(this.letsGoAction, this);
    this.addController(card);
    return card;
  }
  private get nextMilestonePosition() {
    const { balance = 0, milestones = [] } = this.provider.milestonesBarModel ?? {};
    return 1 + milestones.findIndex(({ position }) => position > balance);
  }
  private letsGoAction({ questInstanceId, target }: QuestModel) {
    this.eventStream.action(QuestCenterEventStreamActions.ToQuest, questInstanceId, QuestCenterTab[this.centerTabType]);
    this.closePropagated.emit();
    if (target.machineId) this.events.sendMessage(new OpenMachineEvent(target.machineId));
  }
  /** It leads to the next milestone on the page of the prizes. */
  private showMiniBingeBar() {
    const bar = this.provider.milestonesBarModel;
    const { miniProgress, miniPointsTxt } = this.view.nodes;
    const targets = bar?.milestones.map(({ position }) => ({ target: position })) ?? [];
    miniProgress.numeric.setValues(0, fillOf(bar?.balance ?? 0, targets), 1);
    miniPointsTxt.text = pointsText(bar?.balance ?? 0, targets);
  }
}

/** Counts towards the next milestone. */
export function pointsText(balance: number, milestones: readonly { readonly target: number }[]) {
  const next = milestones.find(({ target }) => target > balance) ?? milestones.at(-1);
  return next ? `${balance} / ${next.target} points` : '';
}
