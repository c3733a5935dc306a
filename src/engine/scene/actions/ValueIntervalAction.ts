import { Signal } from '#core/signals/Signal';
import { AbstractIntervalAction } from './AbstractIntervalAction';
import { areEqual } from './areEqual';

/** Carries a value for a length of time, and tells when that changes. */
export class ValueIntervalAction<T> extends AbstractIntervalAction {
  readonly valueChange = new Signal<[value: T]>();
  startValue!: T;
  private current!: T;

  get value(): T {
    return this.current;
  }

  set value(value: T) {
    if (areEqual(this.current, value)) return;
    this.current = value;
    this.valueChange.emit(value);
  }

  withParameters(durationInMilliseconds: number, startValue: T): this {
    this.durationInMilliseconds = durationInMilliseconds;
    return this.withValue(startValue);
  }

  withValue(startValue: T): this {
    this.startValue = startValue;
    return this;
  }

  override begin() {
    super.begin();
    this.current = this.startValue;
    this.valueChange.emit(this.current);
  }
}
