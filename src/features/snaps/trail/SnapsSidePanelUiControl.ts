import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { SECOND } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { snapsPanel } from './SnapsTrail.scene';

/** How the character moves. The server sends the number. */
export enum SnapsCharacterSpeed {
  Idle,
  Walk,
  Run,
  Sprint,
}
const tickingFrom = 10 * SECOND;

export class SnapsSidePanelUiControl extends ui(SceneUiControlBase, snapsPanel, {
  albumClicked: 'albumButton',
  infoClicked: 'infoButton',
  sprintClicked: 'sprintButton',
  characterClicked: 'characterTouchArea',
}) {
  set boostersCount(count: number) {
    this.nodes.boostersCount.text = `x${count}`;
  }

  /** It pales while the walkthrough has not introduced the album yet. */
  setAlbumButtonState(isOn: boolean) {
    if (isOn) this.albumButton_On();
    else this.albumButton_Off();
  }

  setNewPhotosCount(count: number) {
    this.nodes.newPhotosText.text = String(count);
    if (count > 0) this.newPhotos_Show();
    else this.newPhotos_Hide();
  }

  updateChaseTimer(left: number) {
    if (left <= tickingFrom) this.nodes.timerTickSound.extractSound()?.play();
    const { hours, minutes, seconds } = timeTexts(left, {});
    const { chaseHoursText, chaseMinutesText, chaseSecondsText } = this.nodes;
    chaseHoursText.text = hours;
    chaseMinutesText.text = minutes;
    chaseSecondsText.text = seconds;
  }

  /** The camera bobs with the character's steps. */
  setSprintButtonState(isIdle: boolean) {
    if (isIdle) this.sprintPace_Idle();
    else this.sprintPace_Moving();
  }

  async setSpeedIndicatorInternalAsync(speed: SnapsCharacterSpeed, token: CancellationToken) {
    if (!this.nodes.speedometer.isInState('Intro')) await this.speedometer_Intro_Async(token);
    const state = SnapsCharacterSpeed[speed] as keyof typeof SnapsCharacterSpeed;
    await this.nodes.speedIndication.postStateMachineEventAsync(state, token);
  }

  async setSpecialChaseStateAsync(isOn: boolean, token: CancellationToken) {
    if (!isOn) {
      this.chase_Empty();
      return this.sprintButton_Regular();
    }
    this.sprintButton_Special();
    await this.chase_Show_Async(token);
    this.nodes.footprintsAppearSound.extractSound()?.play();
  }
}
