import { SECOND } from '#core/dates';
import type { IFramePulse } from '../IFramePulse';
import { GameTimer } from './GameTimer';

/** Reports the remaining time at once and then every second, until the time is over or it is disposed. */
export class Countdown {
  private readonly timer: GameTimer;

  constructor(
    private readonly remaining: () => number,
    private readonly tick: (milliseconds: number) => void,
    private readonly end?: () => unknown,
    pulse?: IFramePulse,
  ) {
    this.timer = new GameTimer(SECOND, pulse);
    this.timer.elapsed.add(this.count, this);
    this.timer.start();
    this.timer.elapsed.emit();
  }

  dispose() {
    this.timer.dispose();
  }

  private count() {
    const milliseconds = Math.max(0, this.remaining());
    this.tick(milliseconds);
    if (milliseconds > 0 || !this.timer.isRunning) return undefined;
    this.dispose();
    return this.end?.();
  }
}
