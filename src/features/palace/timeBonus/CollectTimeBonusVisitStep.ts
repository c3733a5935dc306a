import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import type { PalaceSubStageParams } from '../data/palaceModels';
import type { IPalaceScreen, IPalaceVisitStep } from '../screen/PalaceVisitSteps';

async function collectAsync({ timeBonusWalkthroughHelper: bonus }: IPalaceScreen, token: CancellationToken) {
  await bonus.waitForReadingAsync(token);
  await bonus.claimTimeBonusAsync(token);
}

/** A player who came for the time bonus gets it at once. */
export class CollectTimeBonusVisitStep implements IPalaceVisitStep {
  readonly order = 25;

  async runAsync(screen: IPalaceScreen, { withAutoCollect }: PalaceSubStageParams, token: CancellationToken) {
    // Nothing else waits for the server of the bonus.
    if (withAutoCollect) runAndForget(collectAsync(screen, token), this, 'Could not collect the time bonus');
  }
}
