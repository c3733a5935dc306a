import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { StarStoreApi } from '#framework/api/album/StarStoreApi';

export class StarStoreService {
  private readonly starStoreApi = inject(StarStoreApi);

  getCurrentGameInfoAsync() {
    return this.starStoreApi.getCurrentStateAsync();
  }
  /** The stars may be spent although the answer was lost, so it asks once more under the same id. */
  purchaseAsync(itemIndex: number) {
    const requestGUID = newGuid();
    const purchase = () => this.starStoreApi.purchaseAsync(itemIndex, requestGUID);
    return purchase().catch(purchase);
  }
}
export { StarStoreService as IStarStoreService };
