import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { PachinkoGameConfiguration } from '../data/PachinkoDataProvider';
import { PachinkoGameController } from './PachinkoGameController';

/** The board holds the queue of popups. */
export class PachinkoSubStage extends ControllerHostStage<PachinkoGameConfiguration, void> {
  protected readonly controller = PachinkoGameController;
}
