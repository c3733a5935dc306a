import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { hatchingGiftsTooltip } from './HatchingGiftsTooltip.scene';

export class HatchingGiftsTooltipUiControl extends ui(SceneUiControlBase, hatchingGiftsTooltip) {
  showTooltip() {
    this.tooltipStates_Show();
  }

  hideTooltip() {
    this.tooltipStates_Hide();
  }
}

export class HatchingGiftsTooltip extends TooltipControllerBase<HatchingGiftsTooltipUiControl | undefined> {
  protected readonly autoCloseTime = 3000;

  constructor() {
    super(HatchingGiftsTooltipUiControl);
  }

  /** Shows the tooltip with its full time, also when it is shown already. */
  hideThenShow() {
    this.hide();
    this.show();
  }

  protected tooltipShow() {
    this.tooltip?.showTooltip();
  }

  protected tooltipHide() {
    this.tooltip?.hideTooltip();
  }
}
