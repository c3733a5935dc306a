import type { UiController } from '#app/ui/controllers/UiController';
import { IPopupQueue, type PopupOrder } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import { OperationCanceledException } from '#core/tasks/CancellationToken';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { ISlotPopupManager } from './ISlotPopupManager';

export class SlotPopupManager implements ISlotPopupManager {
  private readonly popups = inject(IPopupQueue);
  /** The popups that the player has pressed for, and not closed yet. */
  private readonly pressedFor = new Set<unknown>();

  async openPopupAsync<T, A extends unknown[]>(
    order: PopupOrder,
    popup: new (...values: A) => UiController<T>,
    ...values: A
  ) {
    const type = order.type ?? BlockingActionCommandType.MachinePopup;
    const openAsync = () => this.popups.openAsync({ ...order, type, notUnique: true }, popup, ...values);
    if (order.source !== BlockingActionSource.UserClick) return openAsync();
    // A second press may come before the popup does.
    if (this.pressedFor.has(popup)) throw new OperationCanceledException();
    this.pressedFor.add(popup);
    return openAsync().finally(() => this.pressedFor.delete(popup));
  }
}
