import { inject } from '#core/di/inject';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { IVurevidDataService } from '../data/VurevidDataService';

/** The name under which the server counts the steps of the race's walkthrough. */
export const raceTutorial = 'vurevid-race-walkthrough';

/** The first race of a player has a walkthrough. */
export class VurevidWalkthroughAvailableProvider {
  private readonly dataService = inject(IVurevidDataService);
  private readonly tutorialController = inject(ITutorialController);

  isWalkthroughAvailable(): boolean {
    const { isJoinedToCycle, isRaceRun } = this.dataService;
    return isJoinedToCycle && isRaceRun && this.tutorialController.isTutorialAvailable(raceTutorial);
  }
}
export { VurevidWalkthroughAvailableProvider as IVurevidWalkthroughAvailableProvider };
