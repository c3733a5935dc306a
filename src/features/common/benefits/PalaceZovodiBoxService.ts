import { inject } from '#core/di/inject';
import { ISkuBoxApi } from '#framework/api/rewards/SkuBoxApi';
import type { IPalaceZovodiBoxService } from './benefitSources';

export class PalaceZovodiBoxService implements IPalaceZovodiBoxService {
  private readonly api = inject(ISkuBoxApi);

  async loadBoxesContentByBoxId(boxIds: readonly number[]) {
    return (await this.api.getBoxesInfoAsync(boxIds)).boxes;
  }
}
