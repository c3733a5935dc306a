import { DAY } from '#core/dates';
import { answers, ErrorCodes, periodState, type Player, playerState, refuse } from '#standin/answers';
import { StampCardApi } from './StampCardApi';

const WEEK = 7 * DAY;
export const STAMPS = 5;
export const USUAL_STAMP = 200_000;

/** The coins of each stamp on this week's card. The first two are a gift. */
export const stampsOf = periodState('stampCard', WEEK, () => [USUAL_STAMP, USUAL_STAMP]);

/** Until its end, each stamp is worth twice as much. */
export const stampPromotion = playerState('stampPromotion', () => ({ endsAt: 0 }));
export const stampMultiplierOf = (player: Player) => (player.state(stampPromotion).endsAt > player.now ? 2 : 1);

export default answers(StampCardApi, {
  getStampCardInfoAsync: ({ type }, player) => {
    if (type !== 'payment') refuse(ErrorCodes.NOT_FOUND, 'no such card');
    const stamps = stampsOf(player).slice(0, STAMPS);
    const multiplier = stampMultiplierOf(player);
    return {
      targetStampsCount: STAMPS,
      reachedStampsCount: stamps.length,
      rewardAmount: stamps.reduce((sum, coins) => sum + coins, multiplier * USUAL_STAMP * (STAMPS - stamps.length)),
      cardExpirationTime: player.now + WEEK - (player.now % WEEK),
      stampQuantity: stamps,
      multiplier,
      multiplierEndTime: player.state(stampPromotion).endsAt,
    };
  },
});
