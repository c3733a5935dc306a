import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { type NodesOf, ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { MINUTE, SECOND } from '#core/dates';
import { Logger } from '#core/logging/Logger';
import { Signal } from '#core/signals/Signal';
import { type CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { SwipeEvent } from '#engine/nodes/events';
import { Animator } from '#engine/scene/actions/Animator';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { Challenges2Formatter } from '../../common/quests/Challenges2Formatter';
import { type QuestModel, QuestModelExtensions, type QuestTarget } from '../../common/quests/questModels';
import { writeAmounts } from '../../common/quests/writeAmounts';
import { bonusIndicator, chaseIndicator, dailyIndicator, expandButton, questIndicator } from './Indicators.scene';

const EXPIRATION_TIMER_ACTIVATION_TIME = 10 * MINUTE;
const toasterTime = 3 * SECOND;
const moveTime = 600;
const log = new Logger('QuestIndicatorUiControl');
const easeInOutCubic = (time: number) => (time < 0.5 ? 4 * time ** 3 : 1 - (2 - 2 * time) ** 3 / 2);

/** What all quest indicators have: a bar, a claim button and a toaster that closes by itself. */
export abstract class QuestIndicatorUiControlBase extends SceneUiControlBase {
  readonly indicatorClicked = new Signal();
  readonly indicatorSwiped = new Signal<[swipe: SwipeEvent]>();
  readonly toasterCtaClicked = new Signal();
  toasterIsInOpenState = false;
  private readonly toasterTimer = this.owns(new CountdownWrapper());
  private readonly expirationTimer = this.owns(new CountdownWrapper());
  private shownSeconds = -1;
  private readonly animator = this.owns(new Animator(this.framePulse));

  private get parts() {
    return (this as unknown as { nodes: NodesOf<typeof dailyIndicator> }).nodes;
  }

  listenToInput() {
    const { iconBtn, claimBtn, questBtn } = this.parts;
    for (const button of [iconBtn, claimBtn]) button.clicked.add(() => this.indicatorClicked.emit(), this);
    questBtn.clicked.add(() => {
      this.hideToaster();
      this.toasterCtaClicked.emit();
    }, this);
    iconBtn.eventOccured.add((event) => event instanceof SwipeEvent && this.indicatorSwiped.emit(event), this);
  }
  showQuest(quest: QuestModel) {
    const { missionTxt, noteTxt, statesClaim } = this.parts;
    const { hours, minutes } = timeTexts(quest.expirationDate.getTime() - Date.now(), {});
    missionTxt.text = Challenges2Formatter.describe(quest);
    noteTxt.text = quest.spins
      ? Challenges2Formatter.remainingSpins(quest.spins - quest.spinsPerformed)
      : `${hours}h ${minutes}m left`;
    statesClaim.postStateMachineEvent(QuestModelExtensions.isClaimable(quest) ? 'Claim' : 'Hide');
    this.setProgressBarText(quest.target);
    this.setTimer(quest);
  }
  /** In the last minutes of an active quest its time stands in the place of the amounts. */
  private setTimer(quest: QuestModel) {
    this.shownSeconds = -1;
    this.expirationTimer.dispose();
    this.parts.barStates.postStateMachineEvent('Bar');
    if (QuestModelExtensions.isActive(quest))
      this.expirationTimer.initialize((left) => this.onExpirationTimerUpdated(left), quest.expirationDate);
  }
  private onExpirationTimerUpdated(left: number) {
    const secondsLeft = Math.trunc(left / SECOND);
    if (left > EXPIRATION_TIMER_ACTIVATION_TIME || secondsLeft === this.shownSeconds) return;
    const { parts } = this;
    if (this.shownSeconds < 0) parts.barStates.postStateMachineEvent('Timer');
    this.shownSeconds = secondsLeft;
    ({ minutes: parts.minutes.text, seconds: parts.seconds.text } = timeTexts(left, {}));
  }
  setProgressBarText(target: QuestTarget | undefined) {
    if (!target) return log.warn('setProgressBarText target is null.');
    const { parts } = this;
    parts.groupAmountStates.postStateMachineEvent(
      writeAmounts(parts, target.achieved, target.required, target.progress),
    );
    parts.progressbar.numeric.setValues(0, target.progress / 100, 1);
  }
  openToaster(kind: 'Mission' | 'NewMission' | 'Failed' = 'Mission') {
    this.toasterIsInOpenState = true;
    this.parts.toasterStates.postStateMachineEvent(kind);
    this.toasterTimer.initialize(undefined, toasterTime, () => this.hideToaster());
  }
  hideToaster() {
    if (this.toasterIsInOpenState) this.parts.toasterStates.postStateMachineEvent('Hide');
    this.toasterIsInOpenState = false;
  }
  toggleToaster() {
    if (this.toasterIsInOpenState) this.hideToaster();
    else this.openToaster();
  }
  introAsync(token?: CancellationToken) {
    return this.parts.indicatorStates.postStateMachineEventAsync('Intro', token);
  }
  outroAsync(token?: CancellationToken) {
    return this.parts.indicatorStates.postStateMachineEventAsync('Outro', token);
  }
  async moveVerticalAsync(offset: number, delay: number, token?: CancellationToken) {
    const place = this.rootNode.transformModel;
    const target = place.y + offset;
    await GameTimer.wait(delay, this.framePulse, token);
    const from = place.y;
    await withCancellation(
      this.animator.linearInterpolationAsync(
        moveTime,
        0,
        1,
        (time) => (place.y = from + (target - from) * easeInOutCubic(time)),
      ),
      token,
    );
  }
}

export class DailyIndicatorUiControl extends ui(QuestIndicatorUiControlBase, dailyIndicator) {}
export class BonusIndicatorUiControl extends ui(QuestIndicatorUiControlBase, bonusIndicator) {}
export class ChaseIndicatorUiControl extends ui(QuestIndicatorUiControlBase, chaseIndicator) {}
export class ExpandButtonUiControl extends ui(SceneUiControlBase, expandButton, { clicked: 'expandBtn' }) {}

export class Challenges2IndicatorUiControl extends ui(QuestIndicatorUiControlBase, questIndicator) {
  override showQuest(quest: QuestModel) {
    super.showQuest(quest);
    this.nodes.goalIcon.spriteRenderer.frame = quest.goalType;
  }
  /** The toaster stays open, without its way to the page. */
  showForWalkthrough(quest: QuestModel) {
    this.showQuest(quest);
    this.listenToInput();
    this.nodes.questBtn.hidden = true;
    this.toasterStates_Mission();
    this.indicatorStates_Intro();
  }
}
