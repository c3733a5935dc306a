import { answers, playerState } from '#standin/answers';
import { PromotionType } from '../../enums/PromotionType';
import { PromotionsApi } from './PromotionsApi';

/** `endsAt` is a moment of the player's clock. */
export const runningPromotions = playerState(
  'promotions',
  (): { type: PromotionType; data: number; endsAt: number }[] => [],
);

export default answers(PromotionsApi, {
  getPromotions: (_fields, player) =>
    player
      .state(runningPromotions)
      .map(({ type, data, endsAt }) => ({ type: PromotionType[type], data, timeToEnd: endsAt - +player.now }))
      .filter(({ timeToEnd }) => timeToEnd > 0),
});
