import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { PetMainPageControllerResult, PetStageParams } from '../data/petModels';
import { PetMainPageController } from './PetMainPageController';

/** Offers and the coin store open over the page. */
export class PetMainPageStage extends ControllerHostStage<PetStageParams, PetMainPageControllerResult> {
  readonly passesBlockingActions = true;
  protected readonly controller = PetMainPageController;
}
