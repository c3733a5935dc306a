import type { IEventAggregator } from '#core/bus/IEventAggregator';
import { Awaiter } from '#core/tasks/Awaiter';
import { lockForPopup } from '../../core/messages/lockForPopup';
import { SlotEventsOutOfCoinsPopup } from './spinMessages';

/** Has the out-of-coins popup shown, with the machine's controls locked, and resolves when it has closed. */
export async function showOutOfCoinsAsync(events: IEventAggregator) {
  const awaiter = new Awaiter();
  awaiter.addRef();
  if (!events.sendMessage(new SlotEventsOutOfCoinsPopup(awaiter))) awaiter.release();
  using _ = lockForPopup(events);
  await awaiter.task;
}
