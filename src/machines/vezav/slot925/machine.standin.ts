import { theme } from '#standin/art/themes';
import { averagePrize, type Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';
import type { Table } from '#standin/slots/Table';

const [drop, pig, shop] = [12, 13, 14];
const pigCount = 4;
const pigPrice = 0.5;
const dropsPerIcon = 2;
const cardPrices = [3, 5, 8];
const allPrices = cardPrices.reduce((sum, one) => sum + one);

const marketOf = (table: Table) =>
  table.state(market, () => ({ drops: 0, pot: 0, paid: 0, sold: [] as number[], isOpen: false }));

/** Drops land in half of the paid spins. They are what the market takes. */
const drops: Rule = {
  name: 'drops',
  custom: { pigPrice, dropsPerIcon },
  land(spin) {
    if (spin.kind === 'paid' && spin.random.next(2))
      for (const cell of drawPlainCells(spin, 1)) spin.setIcon(cell, drop);
  },
  settle(spin) {
    const cells = spin.cellsOf(drop);
    marketOf(spin).drops += dropsPerIcon * cells.length;
    spin.addFeature('DROPS', marketOf(spin).drops);
  },
};

const pigs: Rule = {
  name: 'pigs',
  every: 15,
  share: (pigCount * pigPrice) / 15,
  land(spin, isDue) {
    if (isDue) for (const cell of drawPlainCells(spin, pigCount)) spin.setIcon(cell, pig);
  },
  settle(spin, isDue) {
    const cells = spin.cellsOf(pig);
    if (isDue) spin.addWin(cells.length * pigPrice * spin.totalBet, cells);
  },
};

/** A pot is drawn when the market opens. Each card pays its part of it, and what is left comes when the market closes. */
const market: Rule = {
  name: 'market',
  every: 25,
  trigger: { icon: shop, count: 3 },
  share: 0.15,
  settle(spin, isDue) {
    if (!isDue) return;
    const pot = Math.round(averagePrize(market, spin) * spin.random.pick([0.5, 1, 1.5]));
    Object.assign(marketOf(spin), { drops: marketOf(spin).drops + 8, pot, paid: 0, sold: [], isOpen: false });
    spin.openBonus(market);
  },
  pick(table, { isStart, choice }) {
    const state = marketOf(table);
    const price = cardPrices[choice];
    const canBuy = !isStart && price !== undefined && !state.sold.includes(choice) && price <= state.drops;
    if (canBuy) {
      state.drops -= price;
      state.sold.push(choice);
      state.paid += Math.floor((state.pot * price) / allPrices);
    }
    const isOver = cardPrices.every((one, id) => one > state.drops || state.sold.includes(id));
    if (isOver) state.paid = state.pot;
    // A client that opens the machine again reads the last spin.
    for (const { triggerType, values } of table.seat.last!.features)
      if (triggerType === 'DROPS') values[0] = state.drops;
    const answer = {
      bonusState: state.isOpen ? 'RESTORED' : 'OPEN',
      values: cardPrices,
      userChoices: state.sold,
      levelAmount: state.drops,
      bonusWinSum: state.paid,
      totalbet: table.totalBet,
    };
    state.isOpen = true;
    return isOver ? { ...answer, ...table.closeBonus(state.pot) } : answer;
  },
};

export default slotGame({
  id: 925,
  name: 'Market Day',
  theme: theme('orange', 'tractor, sunflower, duck, goat, carrot, onion', {
    12: 'droplet',
    13: 'pig face',
    14: 'convenience store: MARKET',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), drops, pigs, market],
});
