import { UiController } from '#app/ui/controllers/UiController';
import { Signal } from '#core/signals/Signal';
import type { PetHappinessMeterParams } from '../data/petParameters';

/** It asks for the pet's mood by a bubbling `PetMoodRequest`. */
export class PetHappinessMeterController extends UiController {
  readonly onSmileClicked = new Signal();
  isGamePassActive = false;

  constructor(protected readonly params: PetHappinessMeterParams) {
    super();
  }
  happinessMeterRise() {}
  happinessMeterFall() {}
  setProgress(_percent: number) {}
  resetBarSection() {}
  cancelAnimation() {}
}
