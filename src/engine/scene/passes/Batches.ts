import { ReusedList } from '../ReusedList';

/** Two lists that swap places, so that what is added during a run belongs to the next run. */
export class Batches<T> {
  pending = new ReusedList<T>();
  running = new ReusedList<T>();

  /** Returns the pending entries for running, and begins an empty pending list. */
  swap(): ReusedList<T> {
    const batch = this.pending;
    this.pending = this.running;
    this.pending.clear();
    this.running = batch;
    return batch;
  }

  /** Ends a run. When a failure has cut it short, the entries from `next` on are the first of the next run. */
  finish(next: number) {
    const { collection, count } = this.running;
    if (next < count) {
      const waiting = [...collection.slice(next, count), ...this.pending.collection.slice(0, this.pending.count)];
      this.pending.clear();
      for (const entry of waiting) this.pending.add(entry);
    }
    this.running.clear();
  }
}
