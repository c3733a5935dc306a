import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll, withCancellation } from '#core/tasks/tasks';
import { Animator } from '#engine/scene/actions/Animator';
import type { ICraftPointsProgressBarUiControl } from '../../common/crafting/craftPoints';
import type { IDaysHoursMinutesTimerUi } from '../data/DaysHoursMinutesTimerFormatter';
import { PalaceConstants } from '../data/palaceConstants';
import { hearEvent } from '../screen/hearEvent';
import {
  palaceDoubleLeavesTooltip,
  palaceDoubleStarsTooltip,
  palaceLeavesError,
  palaceLeavesLoading,
  palaceLeavesLocked,
  palaceLeavesMilestone,
  palaceLeavesProgressBar,
  palaceLockedTooltip,
} from './PalaceLeaves.scene';

export class PalaceLeavesProgressBarUiControl
  extends ui(SceneUiControlBase, palaceLeavesProgressBar, { onTooltipClicked: 'boosterBtn' })
  implements ICraftPointsProgressBarUiControl, IDaysHoursMinutesTimerUi
{
  /** The flying leaves have arrived. */
  readonly onLeavesFlyiedIn = new Signal();
  readonly checkPointHolder = this.nodes.checkPointHolder;
  private readonly animator = this.owns(new Animator(this.framePulse));

  override initializeComponents() {
    super.initializeComponents();
    hearEvent(this.nodes.leavesNode, 'LeavesFlyedIn', () => this.onLeavesFlyiedIn.emit());
  }

  get tooltipHolder() {
    return this.nodes.tooltipHolder;
  }

  set daysText(text: string) {
    this.nodes.daysText.text = text;
  }

  set hoursText(text: string) {
    this.nodes.hoursText.text = text;
  }

  set minutesText(text: string) {
    this.nodes.minutesText.text = text;
  }

  switchToHoursMinutesState() {
    this.layoutStates_HoursMinutes();
  }

  switchToDaysHoursMinutesState() {
    this.layoutStates_DaysHoursMinutes();
  }

  showBalance(balance: number, target: number) {
    this.nodes.balanceText.text = `${Math.round(balance)}/${target}`;
  }

  async countBalanceAsync(from: number, to: number, target: number, token: CancellationToken) {
    const duration = PalaceConstants.LEAVES_BAR_UPDATE_ANIMATION_DURATION;
    const show = (balance: number) => this.showBalance(balance, target);
    await withCancellation(this.animator.linearInterpolationAsync(duration, from, to, show), token);
  }

  showProgressWithoutAnimation(fill: number) {
    this.nodes.progressBar.numeric.setValues(0, fill, 1);
  }

  async setProgressAnimated(value: number, token?: CancellationToken) {
    const duration = PalaceConstants.LEAVES_BAR_UPDATE_ANIMATION_DURATION;
    const from = this.nodes.progressBar.numeric.fraction;
    const show = (fill: number) => this.showProgressWithoutAnimation(fill);
    await withCancellation(this.animator.linearInterpolationAsync(duration, from, value, show), token);
  }

  async playBarCompletedAsync(token?: CancellationToken) {
    await this.barStates_Completed_Async(token);
    this.barStates_Idle();
  }

  /** Empties the bar for the next round. */
  async playWipeAnimationAsync(token: CancellationToken) {
    await whenAll([this.barStates_Wipe_Async(token), this.setProgressAnimated(0, token)]);
    this.barStates_Idle();
  }

  playShowTimerAnimationAsync(token: CancellationToken) {
    return this.timerStates_Show_Async(token);
  }

  hideTimer() {
    this.timerStates_Hide();
  }

  playHideTimerAnimationAsync(token: CancellationToken) {
    return this.timerStates_Hide_Async(token);
  }

  showDoubleLeavesIndicator() {
    this.boosterStates_Show();
  }

  hideDoubleLeavesIndicator() {
    this.boosterStates_Hide();
  }

  protected override onDisposing() {
    this.onLeavesFlyiedIn.clear();
    super.onDisposing();
  }
}

export class PalaceLeavesMilestoneUiControl extends ui(SceneUiControlBase, palaceLeavesMilestone) {}
export class PalaceLeavesLoadingUiControl extends ui(SceneUiControlBase, palaceLeavesLoading) {}
export class PalaceLeavesErrorUiControl extends ui(SceneUiControlBase, palaceLeavesError, {
  retryClicked: 'retryBtn',
}) {}
export class PalaceLeavesLockedUiControl extends ui(SceneUiControlBase, palaceLeavesLocked, {
  lockClicked: 'lockBtn',
}) {}

export class PalaceLockedTooltipUiControl extends ui(SceneUiControlBase, palaceLockedTooltip) {}
export class PalaceDoubleLeavesTooltipUiControl extends ui(SceneUiControlBase, palaceDoubleLeavesTooltip) {}
export class PalaceDoubleStarsTooltipUiControl extends ui(SceneUiControlBase, palaceDoubleStarsTooltip) {}
