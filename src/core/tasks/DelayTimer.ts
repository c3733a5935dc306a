import { Signal } from '../signals/Signal';

/** Elapses once, by the clock on the wall, unless it is disposed before. */
export class DelayTimer {
  readonly elapsed = new Signal();
  private readonly timer: ReturnType<typeof setTimeout>;

  constructor(milliseconds: number) {
    this.timer = setTimeout(() => this.elapsed.emit(), milliseconds);
  }
  dispose() {
    clearTimeout(this.timer);
    this.elapsed.clear();
  }
}
