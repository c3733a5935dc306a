import { SECOND } from '#core/dates';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';

/** The wait after that many failures in a row: 1, 2, 4, and from then on 8 seconds. */
export const repeatDelay = (failures: number) => 2 ** Math.min(failures - 1, 3) * SECOND;

/** `onFailure` may throw to give up; the next try comes early when the task that it gives has ended. */
export async function repeatWhileFailsAsync<T>(
  call: () => Promise<T>,
  onFailure: (error: unknown) => Promise<unknown> | void,
  token?: CancellationToken,
): Promise<T> {
  for (let failures = 1; ; failures++) {
    try {
      token?.throwIfCancellationRequested();
      return await call();
    } catch (error) {
      if (isCanceled(error)) throw error;
      using waiting = CancellationTokenSource.createLinkedTokenSource(token);
      const early = onFailure(error);
      const late = delay(repeatDelay(failures), waiting.token);
      await Promise.race([late, early ?? late]).finally(() => waiting.cancel());
    }
  }
}
