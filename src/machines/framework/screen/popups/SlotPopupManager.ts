import type { UiController } from '#app/ui/controllers/UiController';
import { IPopupQueue, type PopupOrder } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import type { ISlotPopupManager } from './ISlotPopupManager';

export class SlotPopupManager implements ISlotPopupManager {
  private readonly popups = inject(IPopupQueue);

  openPopupAsync<T, A extends unknown[]>(
    order: PopupOrder,
    popup: new (...values: A) => UiController<T>,
    ...values: A
  ) {
    const type = order.type ?? BlockingActionCommandType.MachinePopup;
    return this.popups.openAsync({ ...order, type, notUnique: true }, popup, ...values);
  }
}
