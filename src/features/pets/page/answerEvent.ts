import type { EventAggregatorHandleMethodWrapper, MessageClass } from '#core/bus/handles';
import { guardAsync, runAndForget } from '#core/tasks/tasks';

/** Hands an event that has bubbled up to the method that answers it. Returns whether there is one. */
export function answerEvent(answers: EventAggregatorHandleMethodWrapper, event: object): boolean {
  const type = event.constructor as MessageClass;
  if (!answers.handlesMessage(type)) return false;
  const { owner } = answers;
  const failure = `${type.name} failed`;
  runAndForget(
    guardAsync(owner, failure, () => answers.handle(event)),
    owner,
    failure,
  );
  return true;
}
