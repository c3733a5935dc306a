import type { UiControlClass } from '#app/ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { inject } from '#core/di/inject';
import { ICollectiblesControlFactory } from './AlbumCards';

interface TooltipView extends SceneUiControlBase {
  tooltip_Show(): void;
  tooltip_Hide(): void;
}

/** A tooltip whose scene lies in the theme's folder. */
export abstract class CollectiblesTooltipController<V extends TooltipView> extends TooltipControllerBase<V> {
  protected readonly autoCloseTime = 4000;
  private readonly themedControls = inject(ICollectiblesControlFactory);

  constructor(private readonly viewType: UiControlClass<V>) {
    super();
  }

  protected override async createUiControlAsync() {
    const place = { parent: this.canvas, token: this.disposeToken };
    return this.owns(await this.themedControls.createAndInitializeAsync<UiControlClass>(this.viewType, place)) as V;
  }

  protected tooltipShow() {
    this.tooltip.tooltip_Show();
  }

  protected tooltipHide() {
    this.tooltip.tooltip_Hide();
  }
}
