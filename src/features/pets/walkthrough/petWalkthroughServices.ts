import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Whether the player is still to be shown around. */
export class PetWalkthroughInfoProvider {
  /** The walkthrough runs or is due. */
  available = false;
  /** The egg has not hatched yet. */
  introState = false;

  async initializeAsync(_token?: CancellationToken): Promise<void> {}
}
export { PetWalkthroughInfoProvider as IPetWalkthroughInfoProvider };

/** Limits how often the pet shows its link. */
export class PetTolvLinkHelper {
  readonly isBubbleChatAvailable: boolean = false;

  registerBubbleChatShown() {}
}
