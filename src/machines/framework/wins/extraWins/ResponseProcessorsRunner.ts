import { IStageHolder } from '#app/stages/IStageHolder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import type { SpinResponse } from '../../core/answers/SpinResponse';

export interface ISpinResponseProcessor {
  processAsync(response: SpinResponse, token: CancellationToken): Promise<void>;
}
// Unprovided: single machines register their processors.
export const ISpinResponseProcessor = service<ISpinResponseProcessor>('ISpinResponseProcessor');

/** Runs all processors of an answer side by side. Their failures are logged, and never reach the caller. */
export class ResponseProcessorsRunner {
  private readonly processors = inject.all(ISpinResponseProcessor);
  private readonly stageHolder = inject(IStageHolder);

  async processResponse(response: SpinResponse | undefined) {
    const token = this.stageHolder.currentStage.stageCancellationToken;
    if (token.isCancellationRequested || !response) return;
    await whenAll(
      this.processors.map((processor) =>
        guardAsync(this, 'Could not process the answer', () => processor.processAsync(response, token)),
      ),
    );
  }
}
