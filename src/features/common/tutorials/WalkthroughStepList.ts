import type { CancellationToken } from '#core/tasks/CancellationToken';

export type StepAction = (token: CancellationToken) => unknown;

export class WalkthroughStep {
  constructor(
    readonly stepAction: StepAction,
    /** The step ends only after the player has touched the screen. */
    readonly needTouchToFinish = true,
  ) {}
}

export class WalkthroughStepList {
  readonly walkthroughSteps: WalkthroughStep[] = [];

  addStep(action: StepAction, needTouchToFinish = true): this {
    return this.insertStep(this.walkthroughSteps.length, action, needTouchToFinish);
  }

  addSteps(actions: Iterable<StepAction>, needTouchToFinish = true): this {
    for (const action of actions) this.addStep(action, needTouchToFinish);
    return this;
  }

  insertStep(index: number, action: StepAction, needTouchToFinish = true): this {
    this.walkthroughSteps.splice(index, 0, new WalkthroughStep(action, needTouchToFinish));
    return this;
  }
}
