const BEFORE_FIRST = -1;

/** Walks a list in a circle, in both directions. */
export class CyclicListIterator<T> {
  private index: number;

  constructor(
    private readonly list: readonly T[],
    startIndex = BEFORE_FIRST,
  ) {
    this.index = startIndex >= 0 && startIndex < list.length ? startIndex : BEFORE_FIRST;
  }

  get current(): T | undefined {
    return this.list[this.index];
  }

  moveNext(): boolean {
    return this.moveTo(this.index + 1);
  }

  movePrev(): boolean {
    return this.moveTo((this.index > 0 ? this.index : this.list.length) - 1);
  }

  forEach(action: (element: T) => void) {
    for (const element of this.list) action(element);
  }

  reset() {
    this.index = BEFORE_FIRST;
  }

  private moveTo(index: number): boolean {
    if (!this.list.length) return false;
    this.index = index % this.list.length;
    return true;
  }
}
