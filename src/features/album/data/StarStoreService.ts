import { inject } from '#core/di/inject';
import { StarStoreApi } from '#framework/api/album/StarStoreApi';

export class StarStoreService {
  private readonly starStoreApi = inject(StarStoreApi);

  getCurrentGameInfoAsync() {
    return this.starStoreApi.getCurrentStateAsync();
  }
  purchaseAsync(itemIndex: number) {
    return this.starStoreApi.purchaseAsync(itemIndex);
  }
}
export { StarStoreService as IStarStoreService };
