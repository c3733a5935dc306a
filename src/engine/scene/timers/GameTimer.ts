import { InvalidOperationException } from '#core/errors';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation } from '#core/tasks/tasks';
import type { IFramePulse, IStepper } from '../IFramePulse';

export enum TimerMode {
  Repeat,
  OnlyOnce,
}

/** A timer that counts frame time, so it pauses with the picture. Times are in milliseconds. */
export class GameTimer implements IStepper {
  /** The pulse of the living game, on which timers count unless they are given another. */
  static defaultPulse: IFramePulse | undefined;

  readonly elapsed = new Signal();
  onPulseEnded: (() => void) | undefined;
  private remaining = 0;
  /** The pulse that steps the timer while it runs. */
  private runningOn: IFramePulse | undefined;

  constructor(
    public interval: number,
    private readonly pulse?: IFramePulse,
    readonly mode = TimerMode.Repeat,
    private firstInterval?: number,
  ) {}

  static fromMode(interval: number, pulse?: IFramePulse, mode = TimerMode.OnlyOnce): GameTimer {
    return new GameTimer(interval, pulse, mode);
  }

  /** A repeating timer whose first wait has a length of its own. */
  static fromIntervals(first: number, interval: number, pulse?: IFramePulse): GameTimer {
    return new GameTimer(interval, pulse, TimerMode.Repeat, first);
  }

  /** Resolves after the time. The token cancels the wait, and so does the end of the node whose pulse it counts on. */
  static async wait(milliseconds: number, pulse?: IFramePulse, token?: CancellationToken): Promise<void> {
    const source = new TaskCompletionSource();
    using timer = GameTimer.fromMode(milliseconds, pulse);
    timer.elapsed.add(source.trySetResult, source);
    timer.onPulseEnded = () => source.trySetCancelled();
    timer.start();
    await withCancellation(source.task, token);
  }

  get isRunning(): boolean {
    return this.runningOn !== undefined;
  }

  /** Starts counting from the beginning, also when the timer is already running. */
  start() {
    this.reset();
    if (this.runningOn) return;
    this.runningOn = this.pulse ?? GameTimer.defaultPulse;
    if (!this.runningOn) throw new InvalidOperationException('a timer needs a frame pulse, and there is no game');
    this.runningOn.add(this);
  }

  stop() {
    this.runningOn?.remove(this);
    this.runningOn = undefined;
  }

  /** Forgets the time counted so far. It neither starts nor stops the timer. */
  reset() {
    this.remaining = this.firstInterval ?? this.interval;
  }

  resetTo(interval: number) {
    this.interval = interval;
    this.firstInterval = undefined;
    this.reset();
  }

  dispose() {
    this.stop();
    this.elapsed.clear();
  }

  [Symbol.dispose]() {
    this.dispose();
  }

  /** After a long frame the timer elapses only once, and keeps its rhythm. */
  step(milliseconds: number) {
    this.remaining -= milliseconds;
    if (this.remaining > 0) return;
    if (this.mode === TimerMode.OnlyOnce) this.stop();
    else this.remaining = this.interval > 0 ? this.interval + (this.remaining % this.interval) : 0;
    this.elapsed.emit();
  }
}
