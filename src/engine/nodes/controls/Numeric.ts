import { Signal } from '#core/signals/Signal';
import { MathHelper } from '../../graphics/math/MathHelper';

/** A number within a range, which is 0 to 1 at first. */
export class Numeric {
  readonly changed = new Signal();
  private lowest = 0;
  private highest = 1;
  /** Kept as it was given, so that value and range can be set in any order. */
  private given = 0;

  get min() {
    return this.lowest;
  }

  set min(min: number) {
    this.setValues(min, this.given, this.highest);
  }

  get max() {
    return this.highest;
  }

  set max(max: number) {
    this.setValues(this.lowest, this.given, max);
  }

  get value() {
    return MathHelper.clamp(this.given, this.lowest, this.highest);
  }

  set value(value: number) {
    this.setValues(this.lowest, value, this.highest);
  }

  /** It lies between 0 and 1, and is 0 in an empty range. */
  get fraction() {
    return this.highest > this.lowest ? (this.value - this.lowest) / (this.highest - this.lowest) || 0 : 0;
  }

  setValues(min: number, value: number, max: number) {
    if (min === this.lowest && value === this.given && max === this.highest) return;
    this.lowest = min;
    // Progress is often a quotient, and 0 of 0 is no number.
    this.given = value || 0;
    this.highest = max;
    this.changed.emit();
  }
}
