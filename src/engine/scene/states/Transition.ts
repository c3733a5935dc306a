import { AbstractTransition } from './AbstractTransition';
import type { BaseState } from './BaseState';
import type { IRule } from './rules';

/** A transition that is taken when its rule accepts an event. */
export class Transition extends AbstractTransition {
  constructor(
    sourceState: BaseState,
    targetState: BaseState,
    readonly rule: IRule,
  ) {
    super(sourceState, targetState);
  }

  eventTest(event: object): boolean {
    return this.rule.test(event);
  }
}
