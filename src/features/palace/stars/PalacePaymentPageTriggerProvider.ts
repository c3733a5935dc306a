import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { type IPaymentPageTrigger, PaymentPageTriggerHolder } from '../../common/PaymentPageTriggerHolder';
import { IPalaceProgressProvider } from '../data/PalaceService';
import { PalacePPTriggerType } from '../data/palaceTypes';

/** Opens the page that sells stars. A palace that is complete needs none. */
export class PalacePaymentPageTrigger implements IPaymentPageTrigger<PalacePPTriggerType> {
  private readonly controllers = inject(IControllerFactory);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly palaceProgressProvider = inject(IPalaceProgressProvider);

  async openAsync(_type: PalacePPTriggerType, view: IViewContext, token?: CancellationToken): Promise<number> {
    if (!this.featuresChecker.isEnabled(FeatureType.PalaceGoldiesPP)) return 0;
    if ((await this.palaceProgressProvider.getActualProgress()).isPalaceCompleted) return 0;
    const { PalaceGoldiesPageController } = await import('./PalaceGoldiesPageController');
    return this.controllers.createEx(PalaceGoldiesPageController).withContext(view).runAsync(token);
  }
}

/** Offers stars to a player who has none left, once in a session, and at any time to one who asks. */
export class PalacePaymentPageTriggerProvider extends PaymentPageTriggerHolder<PalacePPTriggerType> {
  constructor() {
    super(PalacePaymentPageTrigger);
  }

  /** The player has asked for the page. It resolves to how many stars were bought. */
  openAsync(view: IViewContext, token: CancellationToken): Promise<number> {
    return this.trigger.openAsync(PalacePPTriggerType.OutOfGoldies, view, token);
  }
}
export { PalacePaymentPageTriggerProvider as IPalacePaymentPageTriggerProvider };
