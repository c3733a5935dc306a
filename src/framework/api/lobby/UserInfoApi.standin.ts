import { MINUTE } from '#core/dates';
import { answers, type Player, playerState } from '#standin/answers';
import { keeps } from '#standin/features';
import { xpBoost } from '#standin/Player';
import { SkuId } from '../../enums/SkuId';
import type { UserFeature } from '../account/userInfo';
import { readAs } from '../rewards/readAs';
import { XpMultiplierSkuData } from '../rewards/skuData';
import { UserInfoApi } from './UserInfoApi';

/** What other answers add to the user info, by the text of its `UserInfoUserFeatureType`. */
export const userFeatures = playerState('userFeatures', (): Record<string, Partial<UserFeature>> => ({}));

function runningXpMultiplier(player: Player): Record<string, Partial<UserFeature>> {
  const { multiplier, endsAt } = player.state(xpBoost);
  const timeToEnd = endsAt - player.now;
  return timeToEnd > 0 ? { XP_MULTIPLIER: { multiplier, status: 'Enable', timeToEnd } } : {};
}

export default [
  answers(UserInfoApi, {
    getUserInfoAsync: (_fields, player) => ({
      userStatus: player.userStatus,
      userLevel: { ...player.userLevel, lobbyBackground: { lobbyItems: [] } },
      userInfo: {
        dailyBonusMultiplier: 1,
        features: { ...player.state(userFeatures), ...runningXpMultiplier(player) },
      },
    }),
  }),
  // A multiplier that is won or bought while another runs makes that one longer, and no smaller.
  keeps(SkuId.XpMultiplier, (player, skuData) => {
    const { multiplier, durationInMins } = readAs(XpMultiplierSkuData, skuData) ?? new XpMultiplierSkuData();
    const boost = player.state(xpBoost);
    const isRunning = boost.endsAt > player.now;
    boost.multiplier = isRunning ? Math.max(boost.multiplier, multiplier) : multiplier;
    boost.endsAt = (isRunning ? boost.endsAt : player.now) + durationInMins * MINUTE;
  }),
];
