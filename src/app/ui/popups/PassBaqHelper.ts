import { inject } from '#core/di/inject';
import { IStageManager } from '../../stages/IStageManager';

/** A stage that holds the blocking queue itself, and during which the popups of features open at once. */
export interface IPassBlockingActionStage {
  readonly passesBlockingActions: true;
}

export class PassBaqHelper {
  private readonly stageManager = inject(IStageManager);

  isPassBlockingAction(): boolean {
    return 'passesBlockingActions' in this.stageManager.topStage;
  }
}
