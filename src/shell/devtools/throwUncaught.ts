import { startTimer } from '#core/tasks/startTimer';

/** Lets the crash reporter see an error. One that a listener throws would only be logged. */
export function throwUncaught(error: Error) {
  startTimer(0, () => {
    throw error;
  });
}
