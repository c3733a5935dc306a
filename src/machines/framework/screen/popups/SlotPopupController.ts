import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { guardAsync } from '#core/tasks/tasks';

/** Asks the slot stage to show a popup. The source gets true when it has closed, and false when it cannot be shown. */
export class SlotEventsShowPopupV3Event {
  constructor(
    readonly popup: PopupLayoutBase<any>,
    readonly taskCompletionSource: TaskCompletionSource<boolean>,
  ) {}
}

/** Shows a popup of an older machine at once, past the queue of `ISlotPopupManager`. */
export class SlotPopupController {
  private readonly eventAggregator = inject(IEventAggregator);

  /** Resolves when the popup has closed. It never fails. */
  async showAsyncV3(popup: PopupLayoutBase<any>) {
    await guardAsync(this, 'Could not show the popup', async () => {
      const source = new TaskCompletionSource<boolean>();
      if (this.eventAggregator.sendMessage(new SlotEventsShowPopupV3Event(popup, source))) await source.task;
    });
  }
}
