import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { GiftFriend } from '#framework/api/coupons/GiftFriend';
import { GiftsApi } from './inboxApis';

export class TimeToFinish {
  private readonly endsAt: number;

  constructor(milliseconds: number) {
    this.endsAt = Date.now() + milliseconds;
  }

  getTimeToFinish() {
    return Math.max(0, this.endsAt - Date.now());
  }
  get finishedUp() {
    return this.getTimeToFinish() === 0;
  }
}

/** The friends with whom the player trades gifts. */
export class FriendService {
  private readonly api = inject(GiftsApi);

  async getFriendsAsync(token?: CancellationToken): Promise<readonly GiftFriend[]> {
    return await this.api.getFriendsAsync(token);
  }
  async getTimeToNextGiftsSendingAsync(token?: CancellationToken) {
    return new TimeToFinish((await this.api.getTimeToNextGiftsSendingAsync(token)).ms);
  }
}
export { FriendService as IFriendService };
