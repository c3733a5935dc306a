import { SECOND } from '#core/dates';
import { answers, playerState } from '#standin/answers';
import { GamePassApi } from './GamePassApi';

/** By the game's id, the moment at which its pass ends. Nobody has one at first. */
export const gamePasses = playerState('gamePasses', (): Record<string, number> => ({}));

/** By the game's id, the state of the subscription to its pass. */
export const subscriptions = playerState('subscriptions', (): Record<string, string> => ({}));

export default answers(GamePassApi, {
  getUserState: ({ gameId }, player) => {
    const left = (player.state(gamePasses)[gameId] ?? 0) - player.now;
    return {
      passDurationSeconds: Math.max(0, Math.ceil(left / SECOND)),
      subscriptionData: { status: player.state(subscriptions)[gameId] },
    };
  },
});
