import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { DAY, HOUR, MINUTE } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { Animator } from '#engine/scene/actions/Animator';
import { bingeBarMilestone, bingeBarProgress } from './BingeBar.scene';

const fillTime = 400;

export interface IAnimatedProgressBar extends SceneUiControlBase {
  readonly checkPointHolder: ContainerNode;
  showProgressWithoutAnimation(fill: number): void;
  setProgressAnimated(fill: number, token?: CancellationToken): Promise<void>;
  playBarCompletedAsync(token?: CancellationToken): Promise<void>;
}
export interface IMilestoneBadgesHolder {
  readonly badgesHolder: ContainerNode;
}

export class BingeBarProgressUiControl
  extends ui(SceneUiControlBase, bingeBarProgress)
  implements IAnimatedProgressBar, IMilestoneBadgesHolder
{
  readonly checkPointHolder = this.nodes.checkPointHolder;
  readonly badgesHolder = this.nodes.badgesHolder;
  private readonly animator = this.owns(new Animator(this.framePulse));

  setWeeklyCountdown(left: number) {
    const { timerStates, daysTxt, hoursTxt, minutesTxt, secondsTxt } = this.nodes;
    const digits = (value: number) => String(Math.trunc(Math.max(0, value))).padStart(2, '0');
    timerStates.postStateMachineEvent(left > 2 * DAY ? 'Days' : 'Hours');
    daysTxt.text = String(Math.trunc(left / DAY));
    hoursTxt.text = digits(left / HOUR);
    minutesTxt.text = digits((left % HOUR) / MINUTE);
    secondsTxt.text = digits((left % MINUTE) / 1000);
  }

  showProgressWithoutAnimation(fill: number) {
    this.nodes.progressBar.numeric.setValues(0, fill, 1);
  }

  async setProgressAnimated(fill: number, token?: CancellationToken) {
    const from = this.nodes.progressBar.numeric.fraction;
    if (fill > from) await this.flareStates_FlareIntro_Async(token);
    await withCancellation(
      this.animator.linearInterpolationAsync(fillTime, from, fill, (value) => this.showProgressWithoutAnimation(value)),
      token,
    );
    if (fill > from) await this.flareStates_FlareOutro_Async(token);
  }

  async playIntroAnimationAsync(isAnimated: boolean, token?: CancellationToken) {
    if (isAnimated) await this.barStates_Intro_Async(token);
  }

  playTimerOutroAnimationAsync(token?: CancellationToken) {
    return this.timerStates_Outro_Async(token);
  }

  async playBarCompletedAsync(token?: CancellationToken) {
    await this.barStates_Completed_Async(token);
    this.stopBarCompletedAnimationState();
  }

  stopBarCompletedAnimationState() {
    this.barStates_Idle();
  }

  sounds_ProgressReset() {
    this.nodes.progressResetSound.extractSound()?.play();
  }
}

export class BingeBarMilestoneUiControl extends ui(SceneUiControlBase, bingeBarMilestone) {}
