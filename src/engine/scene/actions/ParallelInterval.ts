import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';

/** Runs its actions side by side, until the last has finished. */
export class ParallelInterval extends AbstractIntervalAction {
  readonly childActions: readonly AbstractAction[];

  constructor(actions: Iterable<AbstractAction> = []) {
    super();
    this.childActions = [...actions];
    this.durationInMilliseconds = this.childActions.reduce((most, action) => Math.max(most, durationOf(action)), -1);
  }

  override getInnerActions() {
    return this.childActions;
  }
  override begin() {
    super.begin();
    for (let index = 0; index < this.childActions.length; index++) this.childActions[index]!.begin();
  }

  protected override update(_elapsed: number, dt: number): boolean {
    let haveAllFinished = true;
    for (let index = 0; index < this.childActions.length; index++) {
      if (!this.childActions[index]!.step(dt)) haveAllFinished = false;
    }
    return haveAllFinished;
  }
  protected override onEnd() {
    // The end of a child may begin the group anew.
    for (let index = 0; index < this.childActions.length && this.isDone; index++) this.childActions[index]!.end();
  }
}
