import { AbstractIntervalAction } from './AbstractIntervalAction';

/** Moves a property to an end value; the subclass says which value belongs to a time, and where it goes. */
export abstract class AnimatePropertyAction<T = number> extends AbstractIntervalAction {
  constructor(
    public startValue: T,
    public endValue: T,
    durationInMilliseconds: number,
  ) {
    super(durationInMilliseconds);
  }

  protected get isDecrementing(): boolean {
    return this.compare(this.endValue, this.startValue) < 0;
  }

  /** Returns the value at a time before the end. It is never called for an action without length. */
  protected abstract getNewValue(elapsed: number): T;
  protected abstract compare(one: T, other: T): number;
  protected abstract setValue(value: T): void;

  protected override update(_dt: number): boolean {
    if (this.elapsed >= this.durationInMilliseconds) return true;
    this.setValue(this.getNewValue(this.elapsed));
    return false;
  }

  protected override onEnd() {
    this.setValue(this.endValue);
  }
}

/** Animates a numeric property linearly. */
export abstract class AnimateNumberAction extends AnimatePropertyAction {
  protected get delta(): number {
    return this.endValue - this.startValue;
  }

  protected getNewValue(elapsed: number): number {
    return this.startValue + this.delta * this.progressAt(elapsed);
  }

  protected compare(one: number, other: number): number {
    return Math.sign(one - other);
  }
}
