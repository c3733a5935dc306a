import type { PropertyHolder } from '../../nodes/PropertyMap';
import { AbstractIntervalAction } from './AbstractIntervalAction';
import { areEqual } from './areEqual';

/** Sets a registered property when it begins. Without a holder it does nothing. */
export class SetPropertyValueAction<T = unknown> extends AbstractIntervalAction {
  constructor(
    public instance: object,
    public holder: PropertyHolder<any, T> | undefined,
    public startValue: T,
  ) {
    super();
  }

  get value(): T | undefined {
    return this.holder?.get(this.instance);
  }

  set value(value: T) {
    if (!areEqual(this.value, value)) this.holder?.set(this.instance, value);
  }

  override begin() {
    super.begin();
    this.holder?.set(this.instance, this.startValue);
  }
}
