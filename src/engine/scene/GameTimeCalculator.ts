import type { GameTime } from './GameTime';

/** Measures the time from frame to frame. */
export class GameTimeCalculator {
  timeScale = 1;
  private isRunning = false;
  private lastReading = 0;
  /** The part of a millisecond that the former frames have left over. */
  private remainder = 0;

  constructor(private readonly clock: () => number) {}

  /** The first frame, and the first after `stop`, takes no time. */
  calculate(gameTime: GameTime) {
    const now = this.clock();
    const exact = this.isRunning ? this.remainder + (now - this.lastReading) * this.timeScale : 0;
    // Whole milliseconds pass through pulses and actions without being boxed, in slow motion too.
    const elapsed = Math.floor(exact);
    this.remainder = exact - elapsed;
    this.lastReading = now;
    this.isRunning = true;
    this.play(gameTime, elapsed);
  }

  /** A frame of the given length, whatever the clock says. */
  advance(gameTime: GameTime, milliseconds: number) {
    this.play(gameTime, milliseconds * this.timeScale);
  }

  stop() {
    this.isRunning = false;
  }

  private play(gameTime: GameTime, elapsed: number) {
    gameTime.frameId++;
    gameTime.elapsedTime = elapsed;
    gameTime.totalTime += elapsed;
  }
}
