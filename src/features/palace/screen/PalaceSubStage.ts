import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import type { PalaceSubStageParams } from '../data/palaceModels';
import { PalaceScreenController } from './PalaceScreenController';

/** The palace fills the screen and holds the queue of popups, so those of other features open over it. */
export class PalaceSubStage
  extends ControllerHostStage<PalaceSubStageParams, boolean>
  implements IPassBlockingActionStage
{
  readonly passesBlockingActions = true;
  protected readonly controller = PalaceScreenController;
}
