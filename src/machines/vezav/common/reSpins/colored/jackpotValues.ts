import { Signal } from '#core/signals/Signal';

/** Passes the value of a jackpot on to all that show it. */
export class JackpotValueSource {
  readonly valueUpdate = new Signal<[value: number]>();

  setValue(value: number) {
    this.valueUpdate.emit(value);
  }
  dispose() {
    this.valueUpdate.clear();
  }
}
