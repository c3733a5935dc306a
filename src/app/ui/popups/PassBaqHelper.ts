import { inject } from '#core/di/inject';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { IStageManager } from '../../stages/IStageManager';

/** A stage that holds the blocking queue itself, and during which the popups of features open at once. */
export interface IPassBlockingActionStage {
  readonly passesBlockingActions: true;
}

export class PassBaqHelper {
  /** Popups take turns over such a page, also where each comes from a lifetime scope with a queue of its own. */
  readonly turns = new AsyncSemaphore();
  private readonly stageManager = inject(IStageManager);

  isPassBlockingAction(): boolean {
    return 'passesBlockingActions' in this.stageManager.topStage;
  }
}
