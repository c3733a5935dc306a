import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { cashPrices, drawCashIcon, meanCashPrize } from '#standin/slots/rules/cashIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { slotGame } from '#standin/slots/slotGame';
import type { Table } from '#standin/slots/Table';
import { Slot321StickyConfig } from './Slot321Config';

const { icons } = new Slot321StickyConfig();
const coins: Record<number, number> = { 16: 0.5, 17: 1, 18: 2, 19: 5 };
const [every, reels, rows, mostKept] = [14, 5, 3, 5];

/** By total bet, the coins that stay, by cell. */
const keptOf = (table: Table) =>
  table.state(keptCoins, () => ({ byBet: {} as Record<string, Record<string, number>> })).byBet;
const featureOf = (table: Table) => ({
  triggerType: 'PROGRESS_BY_BET',
  values: Object.entries(keptOf(table)).flatMap(([betValue, kept]) =>
    Object.entries(kept).map(([cell, id]) => ({ betValue: Number(betValue), id, stickyIndexes: [Number(cell)] })),
  ),
});

/** Coins stay on the reels, and each bet keeps its own. A reel that is full of them pays them all. */
const keptCoins: Rule = {
  name: 'keptCoins',
  says: 'Coins stay on the reels, and each bet keeps its own. A full reel pays all of its coins',
  shows: icons[0],
  every,
  share: (rows * meanCashPrize(coins)) / every,
  start(table, answer) {
    answer.features = [...((answer.features as unknown[]) ?? []), featureOf(table)];
  },
  land(spin, isDue) {
    const { kind, random, totalBet, result } = spin;
    if (kind !== 'paid') return;
    const kept = (keptOf(spin)[totalBet] ??= {});
    const countOn = (reel: number) => Object.keys(kept).filter((cell) => Number(cell) % reels === reel).length;
    const free = [...result.viewReels.flat().keys()].filter((cell) => !(cell in kept));
    if (isDue) {
      const most = Math.max(...[0, 1, 2, 3, 4].map(countOn));
      const reel = random.pick([0, 1, 2, 3, 4].filter((one) => countOn(one) === most));
      for (const cell of free.filter((one) => one % reels === reel)) kept[cell] = drawCashIcon(spin, coins);
    } else if (Object.keys(kept).length < mostKept && !random.next(3)) {
      // Only the spin in which the rule is due completes a reel.
      const open = free.filter((cell) => countOn(cell % reels) < rows - 1);
      if (open.length) kept[random.pick(open)] = drawCashIcon(spin, coins);
    }
    for (const [cell, icon] of Object.entries(kept)) spin.setIcon(Number(cell), icon);
  },
  settle(spin, isDue) {
    const kept = keptOf(spin)[spin.totalBet] ?? {};
    const { viewReels } = spin.result;
    for (let reel = 0; isDue && reel < reels; reel++) {
      const cells = spin.cellsOn(reel);
      if (!cells.every((cell) => cell in kept)) continue;
      const worth = viewReels.map((shown) => Math.round(coins[shown[reel]!]! * spin.totalBet));
      spin.addWin(
        worth.reduce((sum, one) => sum + one),
        cells,
      );
      for (const cell of cells) delete kept[cell];
    }
    spin.result.features.push(featureOf(spin));
  },
};

export default slotGame({
  id: 321,
  name: 'Monkey Bank',
  theme: theme('orange', 'monkey face, banana, coconut, mango, parrot, pineapple', {
    ...Object.fromEntries(icons.map((id) => [id, 'coin'])),
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), keptCoins, cashPrices(coins), jackpots({ every: 50, multipliers: [5, 20, 100] })],
});
