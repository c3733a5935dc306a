import { inject } from '#core/di/inject';
import { IChallenges2DataProviderReader } from './questServices';

/** Chooses between the two looks that a button of the quests has with an active pass and without. */
export class GamePassIconController {
  private readonly provider = inject(IChallenges2DataProviderReader);

  async showPassIconIfNeededAsync(onPass: () => void, onRegular: () => void) {
    if (await this.provider.isPrimePassActiveAsync()) onPass();
    else onRegular();
  }
}
