import type { Spin } from './features';
import type { Player } from './Player';

/** Books spins without a machine, with their coins and experience, and tells the client of the outcome. */
export function bookSpins(player: Player, count: number, { totalBet = 1000, win = 0 }: Partial<Spin> = {}) {
  for (let index = 0; index < count; index++) {
    player.spendCoins(totalBet);
    player.addCoins(win);
    player.addExperience(Math.ceil(totalBet / 100));
    player.spun({ machineId: 0, totalBet, win, isFree: false });
  }
  player.push('User.BalanceAndLevel', { userStatus: player.userStatus, userLevel: player.userLevel });
}
