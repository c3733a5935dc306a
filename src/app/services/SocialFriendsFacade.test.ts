import { expect, test, vi } from 'vitest';
import { FriendUser, InternalSocialService, UserListResult } from '#framework/api/friends/InternalSocialService';
import { startedClient } from '#test/headlessClient';
import { SocialFriendsFacade } from './SocialFriendsFacade';

test('the code of an answer decides whether its friends are used', async () => {
  const { scope, play } = await startedClient();
  const getFriends = vi.spyOn(scope.resolve(InternalSocialService), 'getFriends');
  const counts: Record<number, number> = {};
  for (const requestResult of [0, 500, 2002, 31_337]) {
    getFriends.mockResolvedValue(Object.assign(new UserListResult(requestResult), { userList: [new FriendUser()] }));
    counts[requestResult] = (await play(scope.resolve(SocialFriendsFacade).getFriendsAsync())).value.length;
  }
  expect(counts).toEqual({ 0: 1, 500: 1, 2002: 0, 31_337: 0 });
});
