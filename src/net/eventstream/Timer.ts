import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { delay, guardAsync, runAndForget } from '#core/tasks/tasks';

/** Runs an action after a first delay, and then a period after each of its ends, until it is cancelled. */
export class Timer<S = undefined> extends CancellationTokenSource {
  constructor(
    private readonly action: (state: S) => unknown,
    private readonly state: S,
    firstDelay: number,
    private readonly period: number,
  ) {
    super();
    runAndForget(this.runAsync(firstDelay), this, 'The timer failed');
  }

  override dispose() {
    this.cancel();
    super.dispose();
  }

  private async runAsync(firstDelay: number) {
    await delay(firstDelay, this.token);
    while (!this.isCancellationRequested) {
      await guardAsync(this, 'The action of a timer failed', () => this.action(this.state));
      await delay(this.period, this.token);
    }
  }
}
