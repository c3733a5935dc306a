import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { throwIfRefused } from '#framework/api/friends/FriendRequestResult';
import { FriendSource, type FriendUser, IInternalSocialService } from '#framework/api/friends/InternalSocialService';
import type { IFriendInvites, IPendingInvitesManager } from '../../common/bottomPanel/inboxSources';

// The inbox tells of failures itself, and reads while nothing is open. So these go to the service, not to the facade.

type Listed = FriendUser & { readonly id: number };
const listed = (users: readonly FriendUser[] = []): Listed[] =>
  users.map((user) => Object.assign(user, { id: user.userId }));

export class FriendInvites implements IFriendInvites {
  private readonly service = inject(IInternalSocialService);

  async getInviteableUsersAsync(token: CancellationToken) {
    return listed((await this.service.getRecommendedFriends(token)).userList).filter((user) => !user.isRequested);
  }

  async inviteAsync(users: readonly Listed[]) {
    for (const { contactToken = '', userId } of users) {
      throwIfRefused(await this.service.requestFriend(contactToken, userId, FriendSource.Recommended));
    }
  }
}

export class PendingInvitesManager implements IPendingInvitesManager {
  items: readonly Listed[] = [];
  private readonly service = inject(IInternalSocialService);

  async updateItemsAsync() {
    this.items = listed((await this.service.getPendingInvites()).userList);
  }

  acceptAsync({ contactToken = '', userId }: Listed) {
    return this.service.requestFriend(contactToken, userId, FriendSource.Invite);
  }

  async ignoreAsync({ userId }: Listed) {
    throwIfRefused(await this.service.removeFriend(userId, FriendSource.Invite));
  }

  async acceptAllAsync() {
    await this.service.confirmAll();
  }
}
