import { inject } from '#core/di/inject';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { FeatureType } from '../../enums/FeatureType';
import { IFeaturesChecker } from '../../services/session/IFeaturesChecker';

/** Writes the prices of the payment pages. */
export class CurrencyRenderingStrategy {
  private readonly featuresChecker = inject(IFeaturesChecker);

  get shouldDisplayDollarSign(): boolean {
    return this.featuresChecker.isEnabled(FeatureType.DisplayDollarSignOnPaymentPage);
  }

  get optionalDollarSign(): string {
    return this.shouldDisplayDollarSign ? '$' : '';
  }

  renderPrice(amount: number): string {
    return this.optionalDollarSign + TypeExtensions.toCommaSeparatedStringWithFractional(amount);
  }
}
export { CurrencyRenderingStrategy as ICurrencyRenderingStrategy };
