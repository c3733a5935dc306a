import { AbstractAction } from './AbstractAction';

/** An action with a length. */
export abstract class AbstractIntervalAction extends AbstractAction {
  durationInMilliseconds = 0;

  constructor(durationInMilliseconds = 0) {
    super();
    this.durationInMilliseconds = durationInMilliseconds;
  }

  /** From 0 to 1. What takes no time is at its end at once. */
  protected progressAt(elapsed: number): number {
    return elapsed >= this.durationInMilliseconds ? 1 : elapsed / this.durationInMilliseconds;
  }
  protected update(elapsed: number, _dt: number): boolean {
    return elapsed >= this.durationInMilliseconds;
  }
}

/** An action that has no length counts as taking none. */
export const durationOf = (action: AbstractAction): number =>
  action instanceof AbstractIntervalAction ? Math.max(0, action.durationInMilliseconds) : 0;
