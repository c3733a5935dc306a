import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';
import { ActionTurn } from './ActionTurn';

/** Runs its actions one after another. What one leaves of a frame goes to the next, so the lengths add up exactly. */
export class SequenceInterval extends AbstractIntervalAction {
  readonly childActions: readonly AbstractAction[];
  private readonly turn = new ActionTurn();
  private index = 0;
  private hasChildBegun = false;

  constructor(actions: Iterable<AbstractAction> = []) {
    super();
    this.childActions = [...actions];
    this.durationInMilliseconds = this.childActions.reduce((sum, action) => sum + durationOf(action), 0);
  }

  override getInnerActions() {
    return this.childActions;
  }

  override begin() {
    super.begin();
    this.index = 0;
    this.hasChildBegun = false;
    this.beginChild();
  }

  protected override update(dt: number): boolean {
    const { run } = this;
    let child = this.beginChild();
    // In most frames the current child just goes on. Stepping it apart from the loop keeps `dt` from being boxed anew.
    if (child && !this.turn.step(child, dt)) return false;
    for (let rest = dt; child;) {
      // A child may end the sequence, begin it anew, or stop its activator.
      if (this.isDone || run !== this.run || ActionTurn.isStopped) return false;
      const overshoot = child.elapsed - durationOf(child);
      // A child that ran longer than its declared length has used the frame up.
      rest = overshoot > 0 && overshoot <= rest + roundingNoise ? overshoot : 0;
      child = this.beginNextChild();
      if (child && !this.turn.step(child, rest)) return false;
    }
    return true;
  }

  /** Runs the children that have not had their turn to their ends at once. */
  protected override onEnd() {
    for (let child = this.beginChild(); child; child = this.beginNextChild()) {
      this.turn.end(child);
      if (!this.isDone) return;
    }
  }

  private beginChild(): AbstractAction | undefined {
    if (this.index >= this.childActions.length) return undefined;
    const child = this.childActions[this.index]!;
    if (!this.hasChildBegun) {
      this.hasChildBegun = true;
      this.turn.begin(child);
    }
    return child;
  }

  private beginNextChild(): AbstractAction | undefined {
    this.index++;
    this.hasChildBegun = false;
    return this.beginChild();
  }
}

export class SeriesAction extends SequenceInterval {}

const roundingNoise = 1e-6;
