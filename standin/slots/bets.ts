import type { Player } from '../answers';

/** The bets per line, with the level from which each is offered. */
// prettier-ignore
const bets = [
  [10, 1], [20, 1], [50, 1], [100, 1], [200, 1], [500, 1], [1000, 1], [2000, 3], [5000, 5], [10_000, 10], [25_000, 20], [50_000, 40],
].map(([value, levelId], index) => ({ id: index + 2, levelId: levelId!, value: value!, type: 'Bet' }));

/** Never offered, but taken: the client plays it for a player who has nearly no coins. */
const minimumBet = { id: 1, value: 1 };

export const lowestBet = bets[0]!;
export const betsFor = ({ level }: Player) => bets.filter(({ levelId }) => levelId <= level);
export const playableBetsFor = (player: Player) => [minimumBet, ...betsFor(player)];
