import { expect } from 'vitest';
import { client, testClients } from '#test/clientRows';
import { FriendSource, InternalSocialService } from './InternalSocialService';

const listing = (user: object) => expect.arrayContaining([expect.objectContaining(user)]);

testClients([
  client(InternalSocialService, {
    getFriends: [[], { userList: listing({ fullName: 'Ada Moreno', countryCode: 'ES' }) }],
    getFriendsByPagesAsync: [
      [{ page: 1, pageSize: 5 }],
      { value: { pageFriendsInfo: [{ userId: 6 }], pagesCount: 2 } },
    ],
    getAllShortFriendInfoAsync: [[], { value: listing({ userId: 2 }) }],
    getRecommendedFriends: [[], { userList: listing({ contactToken: 'contact-7' }) }],
    getPendingInvites: [[], { userList: [] }],
    removeFriend: [[1, FriendSource.FriendsList], { requestResult: 0 }],
    requestFriend: [['contact-7', 7, FriendSource.Recommended], { requestResult: 0 }],
    confirmAll: [[], []],
  }),
]);
