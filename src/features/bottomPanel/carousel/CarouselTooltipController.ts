import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { inject } from '#core/di/inject';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { carouselTooltip } from '../panel/BottomPanel.scene';

export class CarouselTooltipUiControl extends ui(SceneUiControlBase, carouselTooltip) {}

export class CarouselTooltipController extends TooltipControllerBase<CarouselTooltipUiControl> {
  protected readonly autoCloseTime = 3000;
  private readonly framePulse = inject(IFramePulse);

  constructor() {
    super(CarouselTooltipUiControl);
  }

  async showAsync() {
    this.show();
    await GameTimer.wait(this.autoCloseTime, this.framePulse, this.disposeToken);
  }

  protected tooltipShow() {
    this.tooltip.tooltip_Show();
  }

  protected tooltipHide() {
    this.tooltip.tooltip_Hide();
  }
}
