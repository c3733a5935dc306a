import { UiController } from '#app/ui/controllers/UiController';

/** Tells a player without the pass what the meter is worth. */
export class PetHappinessMeterTooltipController extends UiController {
  protected override async onStartAsync() {}
}
