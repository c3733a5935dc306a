/** A list for the frame. An array gives its storage back when it is emptied; this one keeps it. */
export class ReusedList<T> {
  /** Filled up to `count`. */
  readonly collection: T[] = [];
  count = 0;

  add(item: T) {
    this.collection[this.count++] = item;
  }
  /** Its first entry. */
  remove(item: T) {
    const index = this.collection.indexOf(item);
    if (index < 0) return;
    this.collection.copyWithin(index, index + 1, this.count);
    this.truncate(this.count - 1);
  }
  clear() {
    this.truncate(0);
  }
  truncate(count: number) {
    const places: (T | undefined)[] = this.collection;
    while (this.count > count) places[--this.count] = undefined;
  }
}
