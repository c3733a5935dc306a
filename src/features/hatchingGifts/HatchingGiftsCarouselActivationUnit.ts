import { inject } from '#core/di/inject';
import { AbstractCarouselActivationUnit, CarouselItemType } from '../common/bottomPanel/carouselUnits';
import { HatchingGiftsReadyController } from './hatchingGiftsServices';

export class HatchingGiftsCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.HatchingGifts;
  private readonly gate = inject(HatchingGiftsReadyController);

  get isEnabled() {
    return this.gate.isFeatureEnabled && !this.gate.isFeatureUnderMaintenance;
  }

  protected async loadAsync() {
    return (await import('./carousel/HatchingGiftsCarouselItemController')).HatchingGiftsCarouselItemController;
  }
}
