import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import {
  CarouselButtonState,
  carouselItem,
  CarouselItemUiControl,
} from '../../common/bottomPanel/CarouselItemControllerBase';
import { HatchingGiftsExceptionHandler, HatchingGiftsLifetimeScopeProvider } from '../hatchingGiftsServices';
import { HatchingGiftsTooltip } from '../scoped/HatchingGiftsTooltip';
import { hatchingGiftsItem } from './HatchingGiftsItem.scene';

export class HatchingGiftsCarouselUiControl extends ui(CarouselItemUiControl, hatchingGiftsItem) {}

/** The gifts hatch by themselves, so a press only tells of them. */
export class HatchingGiftsCarouselItemController extends carouselItem({
  view: HatchingGiftsCarouselUiControl,
  errors: HatchingGiftsExceptionHandler,
}) {
  private readonly scopes = inject(HatchingGiftsLifetimeScopeProvider);
  private tooltip!: HatchingGiftsTooltip;

  override get isCollectable() {
    return false;
  }

  protected async initializeStartDataAsync() {
    const scope = this.owns(await this.scopes.getCurrentLifeTimeScope());
    this.tooltip = scope.resolve(HatchingGiftsTooltip);
    this.tooltip.canvas = this.carouselCanvas.autoCollectTooltipHolder;
    await this.tooltip.initializeAsync();
    this.view.changeState(CarouselButtonState.Collect);
  }

  protected async handleButtonClickInternalAsync() {
    this.tooltip.hideThenShow();
  }
}
