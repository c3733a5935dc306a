import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { IHoursFormatTimerUiControl } from '#app/ui/countdown/FormatTimerBehavior';
import { palaceLobbyButton } from './PalaceLobbyButton.scene';

export class PalaceLobbyStickyButtonUiControl
  extends ui(SceneUiControlBase, palaceLobbyButton, { clicked: 'palaceBtn' })
  implements IHoursFormatTimerUiControl
{
  set hoursText(text: string) {
    this.nodes.hoursText.text = text;
  }

  set minutesText(text: string) {
    this.nodes.minutesText.text = text;
  }

  set secondsText(text: string) {
    this.nodes.secondsText.text = text;
  }

  switchToHoursMinutesSecondsState() {
    this.timerStates_HoursMinutesSeconds();
  }

  hideTimer() {
    this.timerStates_Hide();
  }

  /** How many items the player can build now. */
  setBuildIndicator(count: number) {
    this.nodes.countText.text = String(count);
    this.indicator_Show();
  }

  setCollectState() {
    this.buttonStates_Collect();
  }

  setBuildState() {
    this.buttonStates_Build();
  }

  setViewState() {
    this.buttonStates_View();
    this.indicator_Hide();
  }
}
