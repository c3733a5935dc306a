import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY } from '#core/dates';
import { tournamentsTopPanelIcon } from './TournamentsIcon.scene';

export class TournamentsTopPanelIconUiControl extends ui(SceneUiControlBase, tournamentsTopPanelIcon, {
  clicked: 'tournamentsButton',
}) {
  get tooltipPlaceHolder() {
    return this.nodes.tooltipPlaceHolder;
  }
  /** The tooltips also show without the icon. */
  set visible(isVisible: boolean) {
    if (isVisible) this.iconStates_Show();
    else this.iconStates_Hide();
  }
  showUserProgress(isShown: boolean) {
    if (isShown) this.progressStates_Show();
    else this.progressStates_Hide();
  }
  updateUserProgress(rank: number) {
    this.nodes.rankText.text = String(rank);
  }
  showTimerFinishedState() {
    this.timeStates_Finished();
  }
  updateTimer(left: number) {
    this.timeStates_Running();
    const { days, hours, minutes, seconds, showsDays } = timeTexts(left, { daysFrom: DAY });
    this.nodes.timeText.text = showsDays ? `${days}d ${hours}h` : `${hours}:${minutes}:${seconds}`;
  }
}
