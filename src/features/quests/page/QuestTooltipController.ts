import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { SECOND } from '#core/dates';
import { resetTooltip } from './Page.scene';

export class QuestTooltipUiControl extends ui(SceneUiControlBase, resetTooltip) {}

/** Tells at the lobby's button that the weekly bar has been reset. */
export class QuestTooltipController extends TooltipControllerBase<QuestTooltipUiControl> {
  protected readonly autoCloseTime = 10 * SECOND;

  constructor() {
    super(QuestTooltipUiControl);
  }

  protected tooltipShow() {
    this.tooltip.nodes.resetTxt.text = 'New week! The quest bar starts anew.';
    this.tooltip.tooltipStates_Show();
  }
  protected tooltipHide() {
    this.tooltip.tooltipStates_Hide();
  }
}
