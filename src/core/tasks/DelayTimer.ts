import { Signal } from '../signals/Signal';
import type { Handle } from './Handle';
import { startTimer } from './startTimer';

/** Elapses once, by the clock on the wall, unless it is disposed before. */
export class DelayTimer {
  readonly elapsed = new Signal();
  private readonly timer: Handle;

  constructor(milliseconds: number) {
    this.timer = startTimer(milliseconds, () => this.elapsed.emit());
  }
  dispose() {
    this.timer.dispose();
    this.elapsed.clear();
  }
}
