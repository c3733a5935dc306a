import { AbstractAction } from './AbstractAction';

/** An action with a length. */
export abstract class AbstractIntervalAction extends AbstractAction {
  durationInMilliseconds = 0;

  constructor(durationInMilliseconds = 0) {
    super();
    this.durationInMilliseconds = durationInMilliseconds;
  }

  /** Returns the progress from 0 to 1. An action without length is at 1 at once. */
  protected progressAt(elapsed: number): number {
    return elapsed >= this.durationInMilliseconds ? 1 : elapsed / this.durationInMilliseconds;
  }

  protected update(_dt: number): boolean {
    return this.elapsed >= this.durationInMilliseconds;
  }
}

/** Returns the action's length, or 0 for one that has none. */
export const durationOf = (action: AbstractAction): number =>
  action instanceof AbstractIntervalAction ? Math.max(0, action.durationInMilliseconds) : 0;
