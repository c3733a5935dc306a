import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { IMachineSpinRequestor } from '../../core/states/IMachineSpinRequestor';
import { UnhandledErrorHandler } from '../routes/UnhandledErrorHandler';

/** The innermost requestor of a machine. A failure is logged and announced once, and then there is no answer. */
export abstract class ServerSpinRequestor implements IMachineSpinRequestor {
  private readonly errorHandler = inject(UnhandledErrorHandler);
  private readonly closing = new CancellationTokenSource();

  async doRequest(): Promise<SpinResponse | undefined> {
    try {
      return await this.requestAsync(this.closing.token);
    } catch (error) {
      if (!isCanceled(error) && !this.closing.token.isCancellationRequested) {
        this.errorHandler.handleAndGetFinally(error);
      }
      return undefined;
    }
  }

  dispose() {
    this.closing.cancel();
  }

  protected abstract requestAsync(token: CancellationToken): Promise<SpinResponse | undefined>;
}
