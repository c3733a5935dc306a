import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, nullable, record, string } from '#core/records/fields';
import { get, post, restApi } from '../pipeline/restApi';
import {
  FriendRequestResultDto,
  FriendshipEstablishingType,
  FriendshipEstablishingTypeTools,
  ShortFriendInfoDto,
} from './friendRecords';
import { FriendRequestResult } from './FriendRequestResult';

/** Where the player has met another one. */
export enum FriendSource {
  Contest,
  FriendsList,
  Recommended,
  Invite,
}
export const FriendSourceTools = enumTools('FriendSource', FriendSource);

export class FriendUser {
  userId = 0;
  fullName = string();
  snId = string();
  avatarId = nullable(Number);
  countryCode = string();
  level = int();
  friendshipType = enumOf(FriendshipEstablishingTypeTools, FriendshipEstablishingType.ViaInternalSocialService);
  /** A friend request to this user names this token. */
  contactToken = string();
  /** The player has already asked this user to become a friend. */
  isRequested = false;
}
export class UserListResult extends FriendRequestResult {
  userList = list(FriendUser);
}
export class FriendsPage {
  pageFriendsInfo = list(FriendUser);
  pagesCount = int();
}
export class FriendsPageResult extends FriendRequestResult {
  value = record(FriendsPage);
}
export class ShortFriendInfoResult extends FriendRequestResult {
  value = list(ShortFriendInfoDto);
}
export interface FriendsPageRequest {
  /** Counts from 0. */
  readonly page: number;
  readonly pageSize: number;
}

export class InternalSocialService extends restApi('InternalSocial', {
  getFriends: get('friends', UserListResult),
  getFriendsByPagesAsync: get('friends-by-pages', FriendsPageResult, ({ page, pageSize }: FriendsPageRequest) => ({
    page,
    pageSize,
  })),
  getAllShortFriendInfoAsync: get('all-short-friend-info', ShortFriendInfoResult),
  getRecommendedFriends: get('recommended-friends', UserListResult),
  getPendingInvites: get('pending-invites', UserListResult),
  /** Also turns down a request of that user. */
  removeFriend: post('remove', FriendRequestResult, (userId: number, source: FriendSource) => ({
    userId,
    source: FriendSourceTools.toText(source),
  })),
  /** A request to a user who has asked first makes the two friends. */
  requestFriend: post('request', FriendRequestResult, (contactToken: string, userId: number, source: FriendSource) => ({
    contactToken,
    userId,
    source: FriendSourceTools.toText(source),
  })),
  confirmAll: post('confirm-all', list.of(FriendRequestResultDto)),
}) {}
export { InternalSocialService as IInternalSocialService };
