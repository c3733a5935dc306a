import { Debug } from '#core/logging/Debug';

/** A stopwatch that marks its steps in the debug log. */
export class Profiler {
  lastTime = 0;
  private counted = 0;
  private startedAt: number | undefined;

  get elapsedMilliseconds(): number {
    return this.counted + (this.startedAt === undefined ? 0 : performance.now() - this.startedAt);
  }

  start() {
    Debug.debug('!PROFILER! START');
    this.startedAt ??= performance.now();
  }
  stop() {
    Debug.debug('!PROFILER! STOP');
    [this.counted, this.startedAt] = [this.elapsedMilliseconds, undefined];
  }
  restart() {
    Debug.debug('!PROFILER! RESTART');
    [this.lastTime, this.counted, this.startedAt] = [0, 0, performance.now()];
  }
  reset() {
    Debug.debug('!PROFILER! RESET');
    [this.lastTime, this.counted, this.startedAt] = [0, 0, undefined];
  }
  /** Left in the code by those who measure; it costs nothing. */
  logTime(_name: string, _value?: number) {}
}
