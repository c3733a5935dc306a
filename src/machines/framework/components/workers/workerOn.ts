import { inject } from '#core/di/inject';
import type { Token } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IWorker } from '../../core/states/IWorker';

/**
 * Makes a worker that is one call of one service. It is done when the call is, or the promise that the call returns.
 *
 *     export class WheelWorker extends workerOn(WheelController, (wheel, token) => wheel.spinAsync(token)) {}
 */
export const workerOn = <T>(type: Token<T>, work: (service: T, token: CancellationToken) => unknown) =>
  class implements IWorker {
    readonly service = inject(type);

    async doWorkAsync(token: CancellationToken) {
      await work(this.service, token);
    }
  };
