import { FeatureType } from '#framework/enums/FeatureType';
import { PetFeaturesChecker } from '../data/petFeatureCheckers';

// Parts of the pets that have switches of their own.

export class PetSweetPassFeatureChecker extends PetFeaturesChecker {
  override isFeatureEnabled() {
    return (
      super.isFeatureEnabled() && this.isEnabledAll([FeatureType.PetSweetPassPaymentPage, FeatureType.PetGamePass])
    );
  }
}
export { PetSweetPassFeatureChecker as IPetSweetPassFeatureChecker };

export class PetTreatsLimitFeatureChecker extends PetFeaturesChecker {
  override isFeatureEnabled() {
    return super.isFeatureEnabled() && this.isEnabled(FeatureType.PetTreatsLimit);
  }
}
export { PetTreatsLimitFeatureChecker as IPetTreatsLimitFeatureChecker };

export class PetWashMeFeatureChecker extends PetFeaturesChecker {
  override isFeatureEnabled() {
    return super.isFeatureEnabled() && this.isEnabledAll([FeatureType.PetWashMe, FeatureType.PetWashMePaymentPage]);
  }
}
export { PetWashMeFeatureChecker as IPetWashMeFeatureChecker };
