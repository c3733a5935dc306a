import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { SlotEventsPopupIsClosed, SlotEventsPopupIsOpened } from '../../core/messages/slotMessages';
import type { IWorker } from '../../core/states/IWorker';

/** Sends one message without a payload. */
export class SlotMessageWorker implements IWorker {
  private readonly eventAggregator = inject(IEventAggregator);

  constructor(private readonly messageType: new () => object) {}

  async doWorkAsync() {
    this.eventAggregator.sendMessage(new this.messageType());
  }
}

export class FixedMessageWorker extends SlotMessageWorker {}

/** Holds the machine's controls, or frees them. */
export class PopupLockMessageWorker extends SlotMessageWorker {
  constructor(isLock: boolean) {
    super(isLock ? SlotEventsPopupIsOpened : SlotEventsPopupIsClosed);
  }
}
