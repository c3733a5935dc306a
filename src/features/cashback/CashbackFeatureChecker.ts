import { inject } from '#core/di/inject';
import { CashbackType } from '#framework/enums/CashbackType';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { ICashbackFeatureChecker } from '../common/cashback/cashbackServices';

const switches: Partial<Record<CashbackType, FeatureType>> = {
  [CashbackType.PetWashMe]: FeatureType.PetWashMe,
  [CashbackType.Zazo]: FeatureType.CashbackZazo,
};

export class CashbackFeatureChecker implements ICashbackFeatureChecker {
  private readonly featuresChecker = inject(IFeaturesChecker);

  isSpecificCashbackFeatureDisabled(type: CashbackType) {
    return !this.featuresChecker.isEnabled(switches[type] ?? FeatureType.Cashback);
  }
}
