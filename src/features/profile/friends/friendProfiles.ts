import { FriendSource, type FriendUser } from '#framework/api/friends/InternalSocialService';
import { UserProfileInfo } from '#framework/util/UserProfileInfo';
import { FriendProfileParams, UserRelationType } from '../../common/bottomPanel/profile';

/** What the profile popup shows of a user of the friends' lists. */
export function profileOf(
  { userId, fullName, snId, avatarId, countryCode, level, contactToken }: FriendUser,
  relation = UserRelationType.Friend,
  source = FriendSource.FriendsList,
) {
  const details = { userId, userName: fullName, userSnId: snId, avatarId, countryCode, level };
  return new FriendProfileParams(Object.assign(new UserProfileInfo(), details), relation, source, contactToken);
}
