import { Signal } from '#core/signals/Signal';
import type { Handle } from '#core/tasks/Handle';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { LocatedEvent } from '#engine/nodes/events';

/** Lets one listener tell which of several nodes was touched. */
export class IndexedTouchRelay {
  readonly touch = new Signal<[index: number, event: LocatedEvent]>();
  private readonly subscription: Handle;

  constructor(index: number, { touchEvent }: Pick<ControlNode, 'touchEvent'>) {
    this.subscription = touchEvent.add((_sender, event) => this.touch.emit(index, event), this);
  }

  unsubscribe() {
    this.subscription.dispose();
  }
}
