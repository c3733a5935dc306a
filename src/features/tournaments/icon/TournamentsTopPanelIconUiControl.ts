import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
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
    this.nodes.timeText.text = shortTime(left);
  }
}
