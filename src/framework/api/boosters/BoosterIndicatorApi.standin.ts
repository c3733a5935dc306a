import { answers, playerState, textsIn } from '#standin/answers';
import { BoosterIndicatorApi } from './BoosterIndicatorApi';

/** `featureId` is the text of a `BoosterIndicatorType`, `endsAt` a moment of the player's clock. None at first. */
export const boosters = playerState('boosters', (): { featureId: string; value: number; endsAt: number }[] => []);

export default answers(BoosterIndicatorApi, {
  getBoosterIndicatorsAsync: ({ featureIds }, player) => ({
    indicators: player
      .state(boosters)
      .filter(({ featureId, endsAt }) => textsIn(featureIds).includes(featureId) && endsAt > player.now)
      .map(({ featureId, value, endsAt }) => ({ featureId, value, expirationMillis: endsAt - player.now })),
  }),
});
