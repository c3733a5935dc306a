import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import type { CraftingSubStageParams } from '../data/craftingModels';
import { CraftingScreenController } from './CraftingScreenController';

/** Crafting fills the screen and holds the queue of popups, so those of other features open over it. */
export class CraftingSubStage
  extends ControllerHostStage<CraftingSubStageParams, void>
  implements IPassBlockingActionStage
{
  readonly passesBlockingActions = true;
  readonly isCrafting = true;
  protected readonly controller = CraftingScreenController;
}
