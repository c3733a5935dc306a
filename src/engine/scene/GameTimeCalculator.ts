import type { GameTime } from './GameTime';

/** Measures the time from frame to frame. */
export class GameTimeCalculator {
  timeScale = 1;
  private isRunning = false;
  private lastReading = 0;

  constructor(private readonly clock: () => number) {}

  /** The first frame, and the first after `stop`, takes no time. */
  calculate(gameTime: GameTime) {
    // Whole milliseconds pass through pulses and actions without being boxed. Rounding the clock and not the difference
    // loses no time.
    const now = Math.round(this.clock());
    this.advance(gameTime, this.isRunning ? now - this.lastReading : 0);
    this.lastReading = now;
    this.isRunning = true;
  }
  /** A frame of the given length, whatever the clock says. */
  advance(gameTime: GameTime, milliseconds: number) {
    gameTime.frameId++;
    gameTime.elapsedTime = milliseconds * this.timeScale;
    gameTime.totalTime += gameTime.elapsedTime;
  }
  stop() {
    this.isRunning = false;
  }
}
