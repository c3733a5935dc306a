import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import { DavaZiridScreenController } from './DavaZiridScreenController';

/** The board fills the screen and holds the queue of popups, so an offer of chips opens over it. */
export class DavaZiridSubStage extends ControllerHostStage<void, void> implements IPassBlockingActionStage {
  readonly passesBlockingActions = true;
  protected readonly controller = DavaZiridScreenController;
}
