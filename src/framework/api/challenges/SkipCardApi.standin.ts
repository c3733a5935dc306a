import { answers, ErrorCodes, playerState, refuse } from '#standin/answers';
import { keeps } from '#standin/features';
import { SkuId } from '../../enums/SkuId';
import type { SkipMissionCardSkuData } from '../rewards/skuData';
import { SkipCardApi } from './SkipCardApi';

export const skipCards = playerState('skipCards', () => ({ boughtCardCount: 0, rewardedCardCount: 2 }));

export default [
  answers(SkipCardApi, {
    getCardsCountOfUserAsync: ({ userId }, player) => {
      if (Number(userId) !== player.id) refuse(ErrorCodes.BAD_REQUEST, 'the cards of another player');
      const cards = player.state(skipCards);
      return { ...cards, cardCount: cards.boughtCardCount + cards.rewardedCardCount };
    },
  }),
  keeps(SkuId.SkipMissionCard, (player, data) => {
    const { skipAmount = 1 } = data as Partial<SkipMissionCardSkuData>;
    player.state(skipCards).boughtCardCount += skipAmount;
    return skipAmount;
  }),
];
