import { HOUR } from '#core/dates';
import { pickBalanceOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { answers } from '#standin/answers';
import { playerState } from '#standin/Player';
import { DragonRunApi } from './DragonRunApi';

export const dragon = playerState('dragon', () => ({ strikesAt: 0 }));

/** The dragon strikes every four hours. */
export default answers(DragonRunApi, {
  getCurrentGameInfoAsync: (_fields, player) => {
    const state = player.state(dragon);
    if (state.strikesAt <= player.now) state.strikesAt = player.now + 4 * HOUR;
    return { timeToHit: state.strikesAt - player.now, extraPickBalance: pickBalanceOf(player, 'DragonRun') };
  },
});
