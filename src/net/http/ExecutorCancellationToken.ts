import { ArgumentException } from '#core/errors';

/** A token over the two functions of a foreign source of cancellation. */
export class ExecutorCancellationToken {
  constructor(
    private readonly syncExecutor: () => void,
    private readonly asyncExecutor: () => Promise<void>,
  ) {
    if (!syncExecutor) throw new ArgumentException('syncExecutor');
    if (!asyncExecutor) throw new ArgumentException('asyncExecutor');
  }

  throwIfRequested() {
    this.syncExecutor();
  }

  /** Completes when the cancellation is requested. */
  get onCancel(): Promise<void> {
    return this.asyncExecutor();
  }
}
