import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { lockTooltip } from './TabButton.scene';

/** The server may not tell the level. */
export const lockTextOf = (level = 0) => (level ? `Opens at level ${level}` : 'Opens at a higher level');

export class LockTooltipUiControl extends ui(SceneUiControlBase, lockTooltip) {}

/** Tells at a locked button what opens it. */
export class LockTooltipController extends TooltipControllerBase<LockTooltipUiControl> {
  protected readonly autoCloseTime = 3000;

  constructor() {
    super(LockTooltipUiControl);
  }

  /** Shows the text for its full time, also when it is shown already. */
  tell(text: string) {
    this.hide();
    this.tooltip.nodes.lockText.text = text;
    this.show();
  }

  protected tooltipShow() {
    this.tooltip.tooltipStates_Show();
  }
  protected tooltipHide() {
    this.tooltip.tooltipStates_Hide();
  }
}
