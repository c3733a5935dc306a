import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { runAndForget } from '#core/tasks/tasks';

type Step = () => Promise<unknown> | undefined;

/** Counts the steps of a walkthrough one after another, in the order in which the player has taken them. */
export class ProceedStepTaskQueue {
  private readonly lock = new AsyncSemaphore(1);
  private readonly steps: Step[] = [];

  /** Does not wait for the step. */
  addNewProceedStepTask(step: Step) {
    this.steps.push(step);
    runAndForget(this.executeProceedTasksList(), this, 'Could not count a step of the walkthrough');
  }

  /** Ends when all steps so far have ended. A failure drops those that were taken up together with the failed one. */
  async executeProceedTasksList() {
    using _ = await this.lock.lockAsync();
    for (const step of this.steps.splice(0)) await step();
  }
}
