import { InvalidOperationException } from '#core/errors';

/** A list with a current position that wraps around at both ends. */
export class LoopedLinkedList<T> {
  private readonly elements: T[];
  private position = 0;

  constructor(elements: Iterable<T> = []) {
    this.elements = [...elements];
  }

  get count() {
    return this.elements.length;
  }

  get current(): T {
    return this.at(0);
  }

  set current(element: T) {
    this.position = Math.max(0, this.elements.indexOf(element));
  }

  get next() {
    return this.at(1);
  }

  get prev() {
    return this.at(-1);
  }

  moveNext() {
    return this.move(1);
  }

  movePrevious() {
    return this.move(-1);
  }

  private at(step: number): T {
    if (!this.count) throw new InvalidOperationException('current is null because LoopedLinkedList<T> is empty');
    return this.elements[(this.position + step + this.count) % this.count]!;
  }

  private move(step: number) {
    const element = this.at(step);
    this.position = (this.position + step + this.count) % this.count;
    return element;
  }
}
