import { PopupStage } from '#app/stages/PopupStage';
import type { PachinkoGameConfiguration } from '../data/PachinkoDataProvider';
import { PachinkoGameController } from './PachinkoGameController';

/** The board holds the queue of popups. */
export class PachinkoSubStage extends PopupStage<PachinkoGameConfiguration, void> {
  protected readonly controller = PachinkoGameController;
}
