import { FtueMissionStatus, type FtuePathMission } from '#app/ftue/FtuePathUserStatus';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation } from '#core/tasks/tasks';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { Animator } from '#engine/scene/actions/Animator';
import { ftuePathMission } from '../FtuePath.scene';

const progressTime = 1000;

/** Returns how full the mission's bar is. A level mission counts from the first level, which every player has. */
export function shareOf({ target, pathProgress, isLevelMission }: FtuePathMission) {
  const whole = isLevelMission ? Math.max(target - 1, pathProgress) : target;
  return whole > 0 ? Math.min(1, pathProgress / whole) : 0;
}

/** One row of the panel. */
export class FtuePathMissionControl extends ui(LayoutElementUiControl, ftuePathMission, { iconClicked: 'iconBtn' }) {
  /** The icon of a paid mission opens no tooltip. */
  isIconEnabled = true;
  private readonly animator = this.owns(new Animator(this.framePulse));

  setIconState(status: FtueMissionStatus, isLast: boolean) {
    const isOpen = status === FtueMissionStatus.Active;
    this.isIconEnabled = status !== FtueMissionStatus.Completed;
    this.nodes.statusStates.postStateMachineEvent(isOpen ? 'StatusActive' : 'StatusIdle');
    if (status >= FtueMissionStatus.Achieved) this.iconStates_IconAchived();
    else this.nodes.iconStates.postStateMachineEvent(isLast ? 'IconLast' : isOpen ? 'IconActive' : 'IconLocked');
  }

  updateAmounts({ target, pathProgress, isLevelMission }: FtuePathMission) {
    this.nodes.amountsText.text = isLevelMission ? `Level ${target}` : `${Math.min(pathProgress, target)}/${target}`;
  }

  updateAmountsAchieved({ target, isLevelMission }: FtuePathMission) {
    this.nodes.amountsText.text = isLevelMission ? `Level ${target}` : `${target}/${target}`;
  }

  setWhispProgress(value: number) {
    this.nodes.whispProgress.numeric.value = value;
  }

  async updateProgressAsync(value: number, token: CancellationToken) {
    const from = this.nodes.whispProgress.numeric.value;
    if (from === value) return;
    this.whispFxStates_AnimWhisp();
    const show = (shown: number) => this.setWhispProgress(shown);
    await this.animator.interpolateAsync(progressTime, from, value, show, MathHelper.linearInterpolation, token);
  }

  async animateMilestoneAchievedAsync(token: CancellationToken) {
    const done = new TaskCompletionSource();
    using _ = this.nodes.iconFxStates.addFilterOnlyOnce('milestoneFxDone', () => done.trySetResult());
    this.iconFxStates_MilestoneFx();
    await withCancellation(done.task, token);
  }
}
