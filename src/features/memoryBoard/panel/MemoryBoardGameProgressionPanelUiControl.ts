import { ui } from '#app/ui/controls/ui';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { GamePanelUiControl } from '../../common/barGames/panel/GamePanelUiControl';
import { showPanelTime } from '../../common/barGames/panel/panelTimer';
import { MemoryBoardGameProgressPanelTooltipType as TooltipType } from '../memoryBoardServices';
import { ridoVozudPanel, rozudevOzederizPanel } from './MemoryPanel.scene';

const tooltipTime = 4000;
export class MemoryBoardGameProgressionPanelUiControl extends ui(GamePanelUiControl, rozudevOzederizPanel, {
  activateButtonClicked: 'btnActivate',
}) {
  private readonly betPattern = this.nodes.betButtonText.text;
  private readonly picksTooltipTimer = this.owns(GameTimer.fromMode(tooltipTime, this.framePulse));

  override initializeComponents() {
    super.initializeComponents();
    this.picksTooltipTimer.elapsed.add(this.picksTooltip_Hide, this);
    this.nodes.btnGoToBoard.clicked.add(() => this.btnGoToBoardClicked.emit(), this);
  }
  override setDisabledPanelMode(minBet: number) {
    super.setDisabledPanelMode(minBet);
    this.nodes.betButtonText.text = formatComposite(this.betPattern, TypeExtensions.toCommaSeparatedString(minBet));
    this.betStates_Show();
  }
  override setEnabledPanelMode() {
    super.setEnabledPanelMode();
    this.betStates_Hide();
  }
  showTooltip(type: TooltipType) {
    if (type !== TooltipType.Default) return this.showInfoTooltip();
    this.picksTooltip_Show();
    this.picksTooltipTimer.start();
  }
  updateTime(millisecondsLeft: number) {
    showPanelTime(this.nodes, millisecondsLeft);
  }
}

/** This is the same panel in the winter theme. */
export class RidoVozudProgressionPanelUiControl extends MemoryBoardGameProgressionPanelUiControl {
  static override readonly scenes = [ridoVozudPanel];
}
