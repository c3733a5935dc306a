import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { GamePanelUiControl } from '../../common/barGames/panel/GamePanelUiControl';
import { showPanelTime } from '../../common/barGames/panel/panelTimer';
import { mazeProgressionPanel } from './MazePanel.scene';

const barTime = 500;

export class MazeProgressionPanelUiControl extends ui(GamePanelUiControl, mazeProgressionPanel) {
  override initializeComponents() {
    super.initializeComponents();
    this.nodes.goToBoardBtn.clicked.add(() => this.btnGoToBoardClicked.emit(), this);
  }
  override animateProgressAsync(target: number, token: CancellationToken) {
    this.itemAppear_ProgressUpdated();
    return this.moveBarAsync(target, barTime, token);
  }
  updateTimer(millisecondsLeft: number) {
    if (millisecondsLeft >= 0) showPanelTime(this.nodes, millisecondsLeft);
  }
}
