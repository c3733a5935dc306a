import { Logger } from '#core/logging/Logger';
import { isCanceled } from '#core/tasks/CancellationToken';

/** The base of a service over one client, for callers that can do without the answer. */
export abstract class ApiServiceBase {
  private readonly requestLog = new Logger(this.constructor.name);

  /** The answer, or nothing after a failure. A cancellation stays one. */
  protected async sendRequest<T>(call: () => Promise<T>): Promise<T | undefined> {
    try {
      return await call();
    } catch (error) {
      if (isCanceled(error)) throw error;
      this.requestLog.warn('A request failed', error);
      return undefined;
    }
  }
}
