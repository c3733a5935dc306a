import type { UiController } from '#app/ui/controllers/UiController';
import type { PopupOrder } from '#app/ui/popups/IPopupQueue';
import { service } from '#core/di/service';

/** Shows a machine's popups, one after another. */
export interface ISlotPopupManager {
  /**
   * Builds the controller in the machine's scope when its turn comes, and resolves with its result. The order's type is
   * `MachinePopup` when it is left out.
   */
  openPopupAsync<T, A extends unknown[]>(
    order: PopupOrder,
    popup: new (...values: A) => UiController<T>,
    ...values: A
  ): Promise<T | undefined>;
}
export const ISlotPopupManager = service<ISlotPopupManager>('ISlotPopupManager');
