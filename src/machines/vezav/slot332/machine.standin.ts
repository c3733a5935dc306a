import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';
import type { Table } from '#standin/slots/Table';

const [scatter, wild, multicolorWild] = [1, 2, 14];
const meterSize = 12;
/** The colours of the free spins: how many wilds rise in each spin. */
const risingByMode: Record<number, number> = { 1: 1, 2: 2, 3: 3 };

/** By total bet, the wilds that have been counted. */
const countsOf = (table: Table) => table.state(risingWilds, () => ({ byBet: {} as Record<string, number> })).byBet;
const progressOf = (table: Table) =>
  Object.fromEntries(
    Object.entries(countsOf(table)).map(([bet, current]) => [
      bet,
      { state: { wilds: { current, target: meterSize } } },
    ]),
  );

/** Each bet counts its wilds. The last of a dozen lets further wilds rise, as every free spin does. */
const risingWilds: Rule = {
  name: 'risingWilds',
  says: 'A dozen wilds let more of them rise, as every free spin does',
  every: 18,
  start(table, answer) {
    answer.progressionByBetPayloads = progressOf(table);
  },
  land(spin, isDue) {
    const { kind, result, random, beside } = spin;
    if (isDue) for (const cell of drawPlainCells(spin, 1)) spin.setIcon(cell, wild);
    const count = isDue ? random.nextInRange(3, 6) : kind === 'free' ? (risingByMode[result.freeSpinModeId!] ?? 0) : 0;
    const cells = drawPlainCells(spin, count);
    for (const cell of cells) spin.changeAfterStop(cell, multicolorWild);
    beside.risingWildModel = { positions: cells.map((cell) => `P_${cell % 5}_${Math.floor(cell / 5)}`) };
  },
  settle(spin, isDue) {
    const counts = countsOf(spin);
    const before = counts[spin.totalBet] ?? 0;
    const landed = spin.kind === 'paid' ? spin.cellsOf(wild).length : 0;
    const total = isDue ? meterSize : Math.min(meterSize - 1, before + landed);
    counts[spin.totalBet] = total;
    Object.assign(spin.beside, { totalWildCount: total, progressionByBetPayloads: progressOf(spin) });
    if (isDue) counts[spin.totalBet] = 0;
  },
};

export default slotGame({
  id: 332,
  name: 'Safari Sun',
  theme: theme('orange', 'lion, sun, giraffe, elephant, zebra, flamingo', { [multicolorWild]: 'sun with face: WILD' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild,
  wilds: [multicolorWild],
  rules: [freeSpins(scatter, { modeIds: Object.keys(risingByMode).map(Number) }), risingWilds],
});
