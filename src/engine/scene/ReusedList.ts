/**
 * A list for use in the frame. Unlike an array it keeps its storage when it is emptied, so refilling it allocates
 * nothing.
 */
export class ReusedList<T> {
  /** The storage. Only the first `count` entries are valid. */
  readonly collection: T[] = [];
  count = 0;

  add(item: T) {
    this.collection[this.count++] = item;
  }

  /** Removes the first occurrence of the item. */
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
