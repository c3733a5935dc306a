import type { EntityFilter } from './EntityFilter';

/** The values of one component, by the row of the entity. */
export class ComponentColumn {
  /** Holds all four kinds of numbers exactly, and takes fractions without allocating. */
  numbers: Float64Array;
  readonly values: unknown[];
  /** The filters that require this component. */
  readonly filters: EntityFilter[] = [];

  constructor(capacity: number) {
    this.numbers = new Float64Array(capacity);
    this.values = Array.from({ length: capacity });
  }

  grow(capacity: number) {
    const numbers = new Float64Array(capacity);
    numbers.set(this.numbers);
    this.numbers = numbers;
    while (this.values.length < capacity) this.values.push(undefined);
  }

  clear(row: number) {
    this.numbers[row] = 0;
    this.values[row] = undefined;
  }
}
