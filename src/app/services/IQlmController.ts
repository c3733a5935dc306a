import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { QlmStatusType } from '#framework/enums/QlmStatusType';

/** The loyalty programme. It initialises itself once in each session; `app` injects it as optional. */
export interface IQlmController {
  readonly isEnabled: boolean;
  readonly currentStatus: QlmStatusType | undefined;
  readonly statusUpdate: Signal;
  initialize(): Promise<void>;
  showWelcomePopup(): Promise<void>;
  getStatusPointsAmountForPurchase(cost: number): number;
  openQlmNativePopup(): Promise<void>;
}
export const IQlmController = service<IQlmController>('IQlmController');
