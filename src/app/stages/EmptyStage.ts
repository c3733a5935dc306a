import { StageBase } from './StageBase';

/** Current until the login stage opens. */
export class EmptyStage extends StageBase {
  override get isCompleted() {
    return true;
  }
}
