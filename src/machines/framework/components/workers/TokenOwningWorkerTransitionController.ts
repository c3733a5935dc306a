import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { TaskIntervalAction } from '../../core/states/actions';
import type { IWorker } from '../../core/states/IWorker';
import { TransitionControllerBase } from '../../core/states/transitionControllers';
import type { TransitionIndex } from '../../core/states/TransitionIndex';

/**
 * Runs its worker until it is disposed, whatever becomes of the stage.
 *
 * @deprecated `WorkerTransitionController` uses the stage's token.
 */
export class TokenOwningWorkerTransitionController extends TransitionControllerBase {
  private readonly source = new CancellationTokenSource();
  private readonly transitionIndex: TransitionIndex;

  constructor(
    private readonly worker: IWorker,
    transitionIndex: TransitionIndex,
  ) {
    super();
    this.transitionIndex = transitionIndex.clone();
  }

  getTransitionIndex() {
    return this.transitionIndex.clone();
  }

  buildTransitionAction() {
    return new TaskIntervalAction((token) => this.worker.doWorkAsync(token), this.source.token);
  }

  dispose() {
    this.source.cancel();
  }
}
