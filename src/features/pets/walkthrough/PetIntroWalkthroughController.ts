import { UiController } from '#app/ui/controllers/UiController';

/** What the walkthrough does to the page itself; all else it asks by bubbling events. */
export interface PetWalkthroughParameters {
  /** True fades the element, false brings it back. */
  fadeTopPanel(isFaded: boolean): void;
  fadeProgressBar(isFaded: boolean): void;
  toggleBackgroundSound(isOn: boolean): void;
}

/** It shows the player around, and completes when that is over. */
export class PetIntroWalkthroughController extends UiController {
  waitingForName = false;
  waitingForFeed = false;

  constructor(protected readonly parameters: PetWalkthroughParameters) {
    super();
  }
  async proceedToNextStep(): Promise<void> {}
  /** The player has confirmed a name. */
  cancelNameAutoAccept() {}
  startFeedPetAnimation() {}
  startHappyAnimation() {}
  protected override async onStartAsync() {}
}
