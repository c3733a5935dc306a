/** Runs each action on a timer turn of its own, in order. */
export class DeferredExecutionQueue {
  private readonly actions: (() => void)[] = [];
  private isScheduled = false;

  add(action: () => void) {
    this.actions.push(action);
    this.schedule();
  }

  private schedule() {
    if (this.isScheduled || !this.actions.length) return;
    this.isScheduled = true;
    setTimeout(() => this.runNext(), 0);
  }

  private runNext() {
    this.isScheduled = false;
    try {
      this.actions.shift()!();
    } finally {
      this.schedule();
    }
  }
}
