import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import type { SpotTheDiffLobbyScreenParams } from '../data/spotTheDiffModels';
import { SpotTheDiffLobbyScreenController } from './SpotTheDiffLobbyScreenController';

/** The stages fill the screen and hold the queue of popups, so those of other features open over them. */
export class SpotTheDiffSubStage
  extends ControllerHostStage<SpotTheDiffLobbyScreenParams, void>
  implements IPassBlockingActionStage
{
  readonly passesBlockingActions = true;
  readonly isSpotTheDiff = true;
  protected readonly controller = SpotTheDiffLobbyScreenController;
}
