import { answers } from '#standin/answers';
import { betsFor } from '#standin/slots/bets';
import { SmartBetApi } from './SmartBetApi';

/** Every machine offers the bets of the player's level, and none above its standard maximum. */
export default answers(SmartBetApi, {
  getBetsAsync: (_request, player) => {
    const bets = betsFor(player).map(({ id, value }) => ({ id, value, eligibilities: [] }));
    return { bets, originalMaxBet: bets.at(-1)!.value };
  },
});
