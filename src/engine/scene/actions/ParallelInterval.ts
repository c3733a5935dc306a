import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';
import { ActionTurn } from './ActionTurn';

/** Runs its actions side by side, until the last has finished. */
export class ParallelInterval extends AbstractIntervalAction {
  readonly childActions: readonly AbstractAction[];
  private readonly turns: readonly ActionTurn[];

  constructor(actions: Iterable<AbstractAction> = []) {
    super();
    this.childActions = [...actions];
    this.turns = this.childActions.map(() => new ActionTurn());
    this.durationInMilliseconds = this.childActions.reduce((most, action) => Math.max(most, durationOf(action)), -1);
  }

  override getInnerActions() {
    return this.childActions;
  }

  override begin() {
    super.begin();
    for (let index = 0; index < this.childActions.length; index++) this.turns[index]!.begin(this.childActions[index]!);
  }

  protected override update(dt: number): boolean {
    let haveAllFinished = true;
    for (let index = 0; index < this.childActions.length; index++) {
      if (!this.turns[index]!.step(this.childActions[index]!, dt)) haveAllFinished = false;
      if (ActionTurn.isStopped) return false;
    }
    return haveAllFinished;
  }

  protected override onEnd() {
    // The end of a child may begin the group anew.
    for (let index = 0; index < this.childActions.length && this.isDone; index++) {
      this.turns[index]!.end(this.childActions[index]!);
    }
  }
}
