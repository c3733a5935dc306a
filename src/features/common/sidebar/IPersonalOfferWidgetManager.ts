import { service } from '#core/di/service';
import type { PersonalOfferModel } from '#framework/api/offers/PersonalOfferModel';
import type { IWidgetController } from './IWidgetParams';

export interface IPersonalOfferWidget extends IWidgetController {
  assignOfferAsync(offer: PersonalOfferModel | undefined, index?: number): Promise<void>;
}

/** Hands the active offers, in their order, to the three offer widgets. */
export interface IPersonalOfferWidgetManager {
  addControllerAsync(widget: IPersonalOfferWidget): Promise<void>;
}
export const IPersonalOfferWidgetManager = service<IPersonalOfferWidgetManager>('IPersonalOfferWidgetManager');
