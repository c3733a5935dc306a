import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import { Vurevid2JointMainScreenController } from './Vurevid2JointMainScreenController';
import { Vurevid2RaceMainScreenController } from './Vurevid2RaceMainScreenController';
import { VurevidMainScreenController } from './VurevidMainScreenController';
import type { VurevidParams } from './VurevidParams';

/** A page of the race fills the screen and holds the queue of popups, so those of other features open over it. */
abstract class VurevidSubStage extends ControllerHostStage<VurevidParams, void> implements IPassBlockingActionStage {
  readonly passesBlockingActions = true;
}
export class VurevidRegularSubStage extends VurevidSubStage {
  protected readonly controller = VurevidMainScreenController;
}
export class Vurevid2JointSubStage extends VurevidSubStage {
  protected readonly controller = Vurevid2JointMainScreenController;
}
export class Vurevid2RaceSubStage extends VurevidSubStage {
  protected readonly controller = Vurevid2RaceMainScreenController;
}
