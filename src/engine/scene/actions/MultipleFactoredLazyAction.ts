import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';
import { ActionTurn } from './ActionTurn';

/** Creates its inner action anew each time it begins, and knows its length only from then on. */
export class MultipleFactoredLazyAction extends AbstractIntervalAction {
  private readonly turn = new ActionTurn();
  private action: AbstractAction | undefined;

  constructor(private readonly factory: () => AbstractAction | undefined) {
    super();
  }

  override getInnerActions() {
    return this.action ? [this.action] : [];
  }

  override begin() {
    super.begin();
    this.action = this.factory();
    if (this.action) this.turn.begin(this.action);
    this.durationInMilliseconds = this.action ? durationOf(this.action) : 0;
  }

  protected override update(dt: number): boolean {
    return !this.action || this.turn.step(this.action, dt);
  }

  protected override onEnd() {
    if (this.action) this.turn.end(this.action);
  }
}
