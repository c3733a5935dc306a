import type { Handle } from '#core/tasks/Handle';
import { startTimer } from '#core/tasks/startTimer';
import { run, runAndForget } from '#core/tasks/tasks';

/** Runs a step once, a while after the last of a burst of calls. A failure of the step is logged. */
export abstract class DelayedStepScheduler {
  isDisposed = false;
  private pendingWait: Handle | undefined;

  schedule(milliseconds = 5000) {
    this.cancelTimer();
    if (this.isDisposed) return;
    this.pendingWait = startTimer(milliseconds, () =>
      runAndForget(
        run(() => this.runStep()),
        this,
        'The delayed step failed',
      ),
    );
  }

  cancelTimer() {
    this.pendingWait?.dispose();
    this.pendingWait = undefined;
  }

  dispose() {
    this.cancelTimer();
    this.isDisposed = true;
  }

  protected abstract runStep(): unknown;
}
