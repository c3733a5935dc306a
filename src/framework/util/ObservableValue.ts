import { InvalidOperationException } from '#core/errors';
import { Signal } from '#core/signals/Signal';
import { areEqual } from './areEqual';

/** A value that is not known from the start and tells of its changes. */
export class ObservableValue<T> {
  readonly valueChanged = new Signal<[value: T]>();
  private stored: T | undefined;
  private isSet = false;

  get hasValue(): boolean {
    return this.isSet;
  }

  get value(): T {
    if (!this.isSet) throw new InvalidOperationException('Property must have a value.');
    return this.stored as T;
  }

  set value(value: T) {
    if (this.isSet && areEqual(this.stored, value)) return;
    this.isSet = true;
    this.stored = value;
    this.valueChanged.emit(value);
  }

  getValueOrDefault(fallback: T): T {
    return this.isSet ? this.value : fallback;
  }

  /** The stored value, unchecked. */
  valueOf(): T | undefined {
    return this.stored;
  }
}
