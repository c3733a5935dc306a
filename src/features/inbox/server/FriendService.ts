import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { GiftFriend } from '#framework/api/coupons/GiftFriend';
import { TimeToFinishTracker } from '#framework/util/TimeToFinishTracker';
import { GiftsApi } from './inboxApis';

/** The friends with whom the player trades gifts. */
export class FriendService {
  private readonly api = inject(GiftsApi);

  async getFriendsAsync(token?: CancellationToken): Promise<readonly GiftFriend[]> {
    return await this.api.getFriendsAsync(token);
  }
  async getTimeToNextGiftsSendingAsync(token?: CancellationToken) {
    const tracker = new TimeToFinishTracker();
    tracker.updateTimeToFinishMs((await this.api.getTimeToNextGiftsSendingAsync(token)).ms);
    return tracker;
  }
}
export { FriendService as IFriendService };
