import { answers } from '#standin/answers';
import { playerState } from '#standin/Player';
import { BombStrikeApi } from './BombStrikeApi';

export const bombs = playerState('bombs', () => ({ regularBombs: 8, purchasedBombs: 0, doubleBombsUntil: 0 }));

export default answers(BombStrikeApi, {
  getInventoryAsync: (_fields, player) => {
    const { doubleBombsUntil, ...counts } = player.state(bombs);
    return { ...counts, bombCapacity: 20, doubleBombsTime: Math.max(0, doubleBombsUntil - player.now) };
  },
  getBetRangesAsync: () => [
    { minBet: -1, packages: [5] },
    { minBet: 50, packages: [1] },
    { minBet: 5000, packages: [1, 2] },
    { minBet: 50_000, packages: [2, 3] },
  ],
});
