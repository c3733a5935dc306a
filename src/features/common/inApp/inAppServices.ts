import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { InAppEvents } from '#framework/enums/InAppEvents';
import type { RemoteAssetsSilentMode } from '#framework/enums/RemoteAssetsSilentMode';
import type { PaymentsWriter } from '../payments/analytics/PaymentsWriter';

/** Carries out what a tap on an in-app message does, and reports the tap. */
export interface IInAppMessageActionHandler {
  /** It resolves when a page that it has opened outside the queue of popups is closed. */
  handleAsync(message: InAppMessage, writer?: PaymentsWriter, token?: CancellationToken): Promise<void>;
}
export const IInAppMessageActionHandler = service<IInAppMessageActionHandler>('IInAppMessageActionHandler');

export interface IInAppTriggerAction {
  /** Starts showing the messages of the event. It never fails. */
  triggerActionAsync(event: InAppEvents): Promise<void>;
}
export const IInAppTriggerAction = service<IInAppTriggerAction>('IInAppTriggerAction');

export interface IRollingOfferInAppMessageActionHandler {
  /** Opens the offer with this id, or else the one that ends first. */
  handleAsync(offerId: string | undefined): Promise<void>;
}
export const IRollingOfferInAppMessageActionHandler = service<IRollingOfferInAppMessageActionHandler>(
  'IRollingOfferInAppMessageActionHandler',
);

export interface IPalaceTimeBonusService {
  getPalaceTimeBonusAsync(): Promise<{ readonly endDate: Date | undefined } | undefined>;
}
export const IPalaceTimeBonusService = service<IPalaceTimeBonusService>('IPalaceTimeBonusService');

export interface IPetFeatureAndAssetsChecker {
  readonly isAssetsDownloaded: boolean;
  isAssetsAvailable(silentMode: RemoteAssetsSilentMode): Promise<boolean>;
}
export const IPetFeatureAndAssetsChecker = service<IPetFeatureAndAssetsChecker>('IPetFeatureAndAssetsChecker');
