import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { ExtraPicksType } from '../../enums/ExtraPicksType';
import { ExtraPickApi } from './ExtraPickApi';

const CAP = 20;
const picks = playerState('extraPicks', (): Record<string, { free: number; paid: number }> => ({}));

/** To be changed in place. The game is named by the text of its `ExtraPicksGameType`. */
export const picksOf = (player: Player, game: string) => (player.state(picks)[game] ??= { free: 10, paid: 0 });

/** The free ones go first. */
export function spendPick(player: Player, game: string) {
  const left = picksOf(player, game);
  if (left.free + left.paid === 0) refuse(ErrorCodes.CONFLICT, 'no picks are left');
  left[left.free > 0 ? 'free' : 'paid']--;
}

/** For the answers that hold an `ExtraPickBalance`. */
export function pickBalanceOf(player: Player, game: string) {
  const { free, paid } = picksOf(player, game);
  return {
    pickBalances: [
      { type: ExtraPicksType.FREE, amount: free, cap: CAP },
      { type: ExtraPicksType.PAID, amount: paid },
    ],
  };
}

export default answers(ExtraPickApi, {
  getBalanceAsync: ({ game }, player) => {
    const { free, paid } = picksOf(player, game);
    return { freePicks: free, paidPicks: paid, totalAmount: free + paid };
  },
});
