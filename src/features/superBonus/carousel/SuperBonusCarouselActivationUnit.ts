import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { AbstractCarouselActivationUnit, CarouselItemType } from '../../common/bottomPanel/carouselUnits';

export class SuperBonusCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.SuperBonus;
  private readonly features = inject(IFeaturesChecker);

  get isEnabled() {
    const { features } = this;
    return features.isEnabled(FeatureType.SuperBonus) && !features.isEnabled(FeatureType.SuperBonusMaintenance);
  }

  protected async loadAsync() {
    return (await import('./SuperBonusCarouselItemController')).SuperBonusCarouselItemController;
  }
}
