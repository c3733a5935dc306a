import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PurchaseSuccessfulParams } from './pages/PurchaseGoods';

export interface ICustomPurchaseSuccessfulPopupController {
  /** Shows what was bought, and resolves when the popup is closed. */
  showPurchaseSuccessfulPopup(
    viewContext: IViewContext,
    parameters: PurchaseSuccessfulParams,
    token?: CancellationToken,
  ): Promise<void>;
}
export const ICustomPurchaseSuccessfulPopupController = service<ICustomPurchaseSuccessfulPopupController>(
  'ICustomPurchaseSuccessfulPopupController',
);

/** Serves pages that tell of a purchase in their own way. */
export class EmptyPurchaseSuccessfulPopupController implements ICustomPurchaseSuccessfulPopupController {
  async showPurchaseSuccessfulPopup() {}
}
