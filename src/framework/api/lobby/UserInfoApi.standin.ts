import { answers, playerState } from '#standin/answers';
import type { UserFeature } from '../account/userInfo';
import { UserInfoApi } from './UserInfoApi';

/** What other answers add to the user info, by the text of its `UserInfoUserFeatureType`. */
export const userFeatures = playerState('userFeatures', (): Record<string, Partial<UserFeature>> => ({}));

export default answers(UserInfoApi, {
  getUserInfoAsync: (_fields, player) => ({
    userStatus: player.userStatus,
    userLevel: { ...player.userLevel, lobbyBackground: { lobbyItems: [] } },
    userInfo: { dailyBonusMultiplier: 1, features: player.state(userFeatures) },
  }),
});
