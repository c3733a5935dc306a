import { inject } from '#core/di/inject';
import { FeatureType } from '../../enums/FeatureType';
import { IFeaturesChecker } from '../session/IFeaturesChecker';

/** Whether the player sees the newer look of the machines' popups and footers. */
export class FaceliftFeatureChecker {
  private readonly featuresChecker = inject(IFeaturesChecker);

  get faceliftEnabled(): boolean {
    return this.featuresChecker.isEnabled(FeatureType.FaceliftGroupsAvailability);
  }
}
export { FaceliftFeatureChecker as IFaceliftFeatureChecker };
