import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { SECOND } from '#core/dates';
import { PalaceLockedTooltipUiControl } from './leavesControls';

/** Tells why there are no leaves now. A press on the locked bar finds it open until its time is over. */
export class PalaceLockedTooltipController extends TooltipControllerBase<PalaceLockedTooltipUiControl> {
  protected readonly autoCloseTime = 3 * SECOND;
  isOpened = false;

  constructor() {
    super(PalaceLockedTooltipUiControl);
  }

  protected override get hideOnClick() {
    return false;
  }

  protected tooltipShow() {
    this.isOpened = true;
    this.tooltip.tooltipStates_Show();
  }

  protected tooltipHide() {
    this.isOpened = false;
    this.tooltip.tooltipStates_Hide();
  }
}
