import type { CancellationToken } from '../tasks/CancellationToken';
import { TaskCompletionSource } from '../tasks/TaskCompletionSource';
import { withCancellation } from '../tasks/tasks';
import type { Signal } from './Signal';

/** Resolves to the first value of the signal's next emission, and removes its listener afterwards. */
export async function waitForAsync<A extends unknown[]>(signal: Signal<A>, token?: CancellationToken): Promise<A[0]> {
  const next = new TaskCompletionSource<A[0]>();
  using _ = signal.addOnce((...values) => next.trySetResult(values[0]), next);
  return await withCancellation(next.task, token);
}
