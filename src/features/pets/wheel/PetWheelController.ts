import { UiController } from '#app/ui/controllers/UiController';
import type { PetWheelParameters } from '../data/petParameters';

/** The wheel of a milestone. */
export class PetWheelController extends UiController {
  constructor(protected readonly parameters: PetWheelParameters) {
    super();
  }
  protected override async onStartAsync() {}
}
