import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import {
  IAlwaysWinMachine,
  IBoostWheel,
  IDailyBonusManager,
  ITtbCarouselBonus,
} from '../../common/bottomPanel/carouselBonuses';
import { AbstractCarouselActivationUnit, CarouselItemType } from '../../common/bottomPanel/carouselUnits';

const load = () => import('./bonusItemControllers');

export class DailyBonusCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.DailyBonus;
  private readonly manager = inject.optional(IDailyBonusManager);

  get isEnabled() {
    return !!this.manager?.dailyBonusLobbyButtonVisible;
  }

  protected async loadAsync() {
    return (await load()).DailyBonusCarouselItemController;
  }
}

export class TtbCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.Ttb;
  private readonly bonus = inject.optional(ITtbCarouselBonus);

  get isEnabled() {
    return !!this.bonus?.isFeatureEnabled;
  }

  protected async loadAsync() {
    return (await load()).TtbCarouselItemController;
  }
}

export class AwmCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.Awm;
  private readonly machine = inject.optional(IAlwaysWinMachine);
  private readonly features = inject(IFeaturesChecker);

  get isEnabled() {
    return !!this.machine && this.features.isEnabled(FeatureType.AwmLobbyButton);
  }

  protected async loadAsync() {
    return (await load()).AwmCarouselItemController;
  }
}

export class BoostWheelCarouselActivationUnit extends AbstractCarouselActivationUnit {
  readonly itemType = CarouselItemType.BoostWheel;
  private readonly wheel = inject.optional(IBoostWheel);

  get isEnabled() {
    return !!this.wheel?.isFeatureEnabled;
  }

  protected async loadAsync() {
    return (await load()).BoostWheelCarouselItemController;
  }
}
