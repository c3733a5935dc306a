import { service } from '#core/di/service';
import { type Signal } from '#core/signals/Signal';
import { type QlmStatusType } from '#framework/enums/QlmStatusType';

/** The loyalty programme. It initialises itself at each sign-in; `app` injects it as optional. */
export interface IQlmController {
  readonly isEnabled: boolean;
  readonly currentStatus: QlmStatusType | undefined;
  readonly statusUpdate: Signal;
  initialize(): Promise<void>;
  showWelcomePopup(): Promise<void>;
  getStatusPointsAmountForPurchase(cost: number): number;
  openQlmNativePopup(): void;
}
// Unprovided: the loyalty programme is still to come.
export const IQlmController = service<IQlmController>('IQlmController');
