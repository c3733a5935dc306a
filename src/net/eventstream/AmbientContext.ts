import type { EventValue } from './Event';

/** What is true of the client while events are written, under the names of the fields that take it. */
export class AmbientContext {
  /** Decides which of the sampled events this player sends. */
  userSeed = 0;
  private readonly values = new Map<string, EventValue>();
  private readonly evaluators = new Map<string, () => EventValue>();

  setValue(name: string, value: EventValue) {
    this.values.set(name, value);
  }

  getValue(name: string): EventValue {
    return this.values.get(name);
  }

  /** Sets a value that changes: the evaluator is asked for each event. */
  setEvaluator(name: string, evaluator: () => EventValue) {
    this.evaluators.set(name, evaluator);
  }

  evaluate(name: string): EventValue {
    return this.evaluators.get(name)?.();
  }
}
