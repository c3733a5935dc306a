import type { IEventAggregator } from '#core/bus/IEventAggregator';
import { Handle } from '#core/tasks/Handle';
import { SlotEventsPopupIsClosed, SlotEventsPopupIsOpened } from './slotMessages';

/** Holds the machine's controls and auto spins until the handle is disposed. The two messages must come in pairs. */
export function lockForPopup(events: IEventAggregator) {
  events.sendMessage(new SlotEventsPopupIsOpened());
  return new Handle(() => events.sendMessage(new SlotEventsPopupIsClosed()));
}
