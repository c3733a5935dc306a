import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { DAY, HOUR, MINUTE } from '#core/dates';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation } from '#core/tasks/tasks';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { BallsMilestoneType } from '../data/petEnums';
import { petMilestoneHolder, petMilestoneTooltip, petProgressBar, petRewardBoxIcon } from './PetProgress.scene';

/** How long a hint stays open, in milliseconds. */
const hintTime = 4000;
const twoDigits = (value: number) => String(Math.trunc(value)).padStart(2, '0');

export class PetProgressBarV2UiControl extends ui(SceneUiControlBase, petProgressBar, {
  onRelegationClicked: 'relegationBtn',
}) {
  /** Tells whether the wheel is that of the pass. */
  readonly onBarWheelClicked = new Signal<[isGamePassWheel: boolean]>();
  private readonly hintTimer = this.owns(GameTimer.fromMode(hintTime, this.framePulse));

  override initializeComponents() {
    const { wheelBtn, sweetPassWheelBtn, boostBtn } = this.nodes;
    wheelBtn.clicked.add(() => this.onBarWheelClicked.emit(false), this);
    sweetPassWheelBtn.clicked.add(() => this.onBarWheelClicked.emit(true), this);
    boostBtn.clicked.add(this.onBoostClicked, this);
    this.hintTimer.elapsed.add(() => this.boostHint_Hide(), this);
  }

  get defaultMilestonesHolder() {
    return this.nodes.defaultMilestonesHolder;
  }

  setProgress(progress: number, maximum: number) {
    this.nodes.progressBar.numeric.max = Math.max(1, maximum);
    this.nodes.progressBar.numeric.value = progress;
  }

  showBoostTimer() {
    this.boost_Show();
  }

  showBoosterBackground(isShown: boolean) {
    if (isShown) this.boosterBackground_Show();
    else this.boosterBackground_Hide();
  }

  hideBoost() {
    this.boost_Hide();
    this.showBoosterBackground(false);
  }

  updateBoosterTime(milliseconds: number) {
    const { hoursText, minutesText, secondsText } = this.nodes;
    const days = Math.trunc(milliseconds / DAY);
    const hours = (milliseconds % DAY) / HOUR;
    const minutes = (milliseconds % HOUR) / MINUTE;
    const texts =
      days > 0
        ? [`${days}d`, twoDigits(hours), twoDigits(minutes)]
        : [twoDigits(hours), twoDigits(minutes), twoDigits((milliseconds % MINUTE) / 1000)];
    if (days > 0) this.timerStates_Day();
    else this.timerStates_Hours();
    [hoursText, minutesText, secondsText].forEach((node, index) => {
      if (node.text !== texts[index]) node.text = texts[index]!;
    });
  }

  private onBoostClicked() {
    if (this.nodes.boostHint.isInState('Show')) return this.boostHint_Hide();
    this.boostHint_Show();
    this.hintTimer.start();
  }
}

/** What holds an icon on a progress bar. */
export interface IMilestoneHolderUiControl {
  readonly container: ContainerNode;
  readonly scaleNode: AbstractNode;
}

const ballsStates = {
  [BallsMilestoneType.OneBall]: 'One',
  [BallsMilestoneType.TwoBalls]: 'Two',
  [BallsMilestoneType.ThreeBalls]: 'Three',
} as const;
export type MilestoneStatus = 'Future' | 'Next' | 'Passed' | 'Locked';

export class PetMilestoneHolderV2UiControl
  extends ui(SceneUiControlBase, petMilestoneHolder, { milestoneClicked: 'milestoneBtn' })
  implements IMilestoneHolderUiControl
{
  get container() {
    return this.nodes.iconHolder;
  }

  get scaleNode() {
    return this.nodes.scaleNode;
  }

  setStatus(status: MilestoneStatus) {
    this.nodes.scaleNode.postStateMachineEvent(status);
  }

  /** Ends when the next milestone may appear. */
  async setAppearanceStateAsync(balls: BallsMilestoneType, token?: CancellationToken) {
    const appeared = new TaskCompletionSource();
    using _event = this.nodes.milestoneStates.addFilterOnlyOnce('openNext', () => appeared.trySetResult());
    this.milestoneStates_Appearance();
    this.ballsAppearanceAnimation(balls);
    await withCancellation(appeared.task, token);
  }

  ballsAppearanceAnimation(balls: BallsMilestoneType) {
    if (balls === BallsMilestoneType.None) return this.ballsStates_None();
    const count = ballsStates[balls];
    this[`ballsStates_Balls${count}`]();
    this[`balls${count}States_Animated`]();
    this.ballsAppearSoundStates_YesSound();
  }

  showAll() {
    this.milestoneStates_AppearanceBig();
  }

  shrink() {
    this.milestoneStates_Appearance();
    this.nodes.allHolder.removeAllChildren();
  }
}

export class PetRewardBoxIconUiControl extends ui(SceneUiControlBase, petRewardBoxIcon) {}

export class PetMilestoneTooltipUiControl extends ui(SceneUiControlBase, petMilestoneTooltip) {}
