import { Signal } from '../signals/Signal';
import type { Handle } from './Handle';
import { startTimer } from './startTimer';

/** A timer on the wall clock that elapses once, unless it is disposed before. */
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
