import type { Handle } from '../tasks/Handle';
import { type Listener, Signal } from './Signal';

/** A signal that remembers what it raised, for those who come late. */
export class HistoricalEventSource<A extends unknown[] = []> {
  private readonly signal = new Signal<A>();
  private replayData: A[] = [];

  raise(...values: A) {
    this.replayData.push(values);
    this.signal.emit(...values);
  }

  subscribe<O extends object>(listener: Listener<A, O>, owner: O, text?: string): Handle {
    return this.signal.add(listener, owner, text);
  }

  /** Adds a listener and first calls it with all earlier emissions, the oldest first. */
  subscribeWithReplay<O extends object>(listener: Listener<A, O>, owner: O, text?: string): Handle {
    const subscription = this.subscribe(listener, owner, text);
    const replay = new Signal<A>();
    replay.add(listener, owner, text);
    for (const values of [...this.replayData]) replay.emit(...values);
    return subscription;
  }

  unsubscribe<O extends object>(listener: Listener<A, O>, owner: O) {
    this.signal.remove(listener, owner);
  }

  /** Forgets the earlier emissions and keeps the listeners. */
  clear() {
    this.replayData = [];
  }

  /** Removes the listeners and keeps the earlier emissions. */
  dispose() {
    this.signal.clear();
  }
}
