import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { SECOND } from '#core/dates';
import { resetTooltip } from './PassButton.scene';

export class QuestTooltipUiControl extends ui(SceneUiControlBase, resetTooltip) {}

/** Tells at the lobby's button what has become of the quests, such as that the weekly bar has been reset. */
export class QuestTooltipController extends AutoCloseTooltipController<QuestTooltipUiControl> {
  override readonly autoCloseTime = 10 * SECOND;

  constructor(private readonly words = 'New week! The quest bar starts anew.') {
    super(QuestTooltipUiControl);
  }

  protected override tooltipShow() {
    this.tooltip.nodes.resetTxt.text = this.words;
    super.tooltipShow();
  }
}
