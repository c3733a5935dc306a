import type { CancellationToken } from './CancellationToken';
import { OperationResult } from './OperationResult';
import { run, timerExecutor } from './tasks';

/** Turns the cancellation of a call into a result. */
export class TaskTry {
  /** Also reports a cancellation when the call returned a value but the token was cancelled meanwhile. */
  static async tryStrict<T>(call: () => Promise<T>, token?: CancellationToken): Promise<OperationResult<T>> {
    const result = await tryAsync(call, token);
    return token?.isCancellationRequested ? OperationResult.createEmpty() : result;
  }

  /** The call begins on a later timer turn. */
  static tryOnBackgroundThread<T>(call: () => T | Promise<T>, token?: CancellationToken): Promise<OperationResult<T>> {
    return tryAsync(() => run(call, token, timerExecutor()), token);
  }
}

async function tryAsync<T>(call: () => Promise<T>, token?: CancellationToken): Promise<OperationResult<T>> {
  if (token?.isCancellationRequested) return OperationResult.createEmpty();
  try {
    return OperationResult.createCompleted(await call());
  } catch (error) {
    if (token?.isCancellationRequested) return OperationResult.createEmpty();
    throw error;
  }
}
