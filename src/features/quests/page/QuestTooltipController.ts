import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { SECOND } from '#core/dates';
import { resetTooltip } from './Page.scene';

export class QuestTooltipUiControl extends ui(SceneUiControlBase, resetTooltip) {}

/** Tells at the lobby's button that the weekly bar has been reset. */
export class QuestTooltipController extends AutoCloseTooltipController<QuestTooltipUiControl> {
  protected override readonly autoCloseTime = 10 * SECOND;

  constructor() {
    super(QuestTooltipUiControl);
  }

  protected override tooltipShow() {
    this.tooltip.nodes.resetTxt.text = 'New week! The quest bar starts anew.';
    super.tooltipShow();
  }
}
