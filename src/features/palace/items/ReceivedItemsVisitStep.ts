import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PalaceAutoOpenData, type PalaceSubStageParams } from '../data/palaceModels';
import { IPalaceService } from '../data/PalaceService';
import type { IPalaceScreen, IPalaceVisitStep } from '../screen/PalaceVisitSteps';

/** Puts up what the player has won since the last visit. */
export class ReceivedItemsVisitStep implements IPalaceVisitStep {
  readonly order = 10;
  private readonly palaceService = inject(IPalaceService);

  async runAsync(screen: IPalaceScreen, _parameters: PalaceSubStageParams, token: CancellationToken) {
    const { receivedItems } = await this.palaceService.getConfigurationWithCacheAsync(token);
    for (const item of [...receivedItems]) {
      await screen.handleAutoOpenData(PalaceAutoOpenData.of(item));
      token.throwIfCancellationRequested();
    }
  }
}
