import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { cashIcons, cashInSight } from '#standin/slots/rules/cashIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { drawPlainCells, nudgingWild } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';
import type { SpinResult } from '#standin/slots/Table';

const scatter = 1;
const wild = 2;
const chest = 20;
const coins = { 16: 0.25, 17: 0.5, 18: 1, 19: 3 };
const chestMode = 1;
const doubleMode = 2;
const pots = jackpots({ every: 0, multipliers: [2, 5, 20] });

interface Chest {
  readonly position: number;
  readonly jackpotId: number;
}
const chestsIn = ({ features }: SpinResult) =>
  (features.find(({ triggerType }) => triggerType === 'JACKPOT_CHEST')?.values ?? []) as Chest[];

/** In one kind of free spins, wild chests stick. Each hides the sign of a jackpot, and two of a kind win it. */
const jackpotChests: Rule = {
  name: 'jackpotChests',
  says: 'In one kind of free spins chests stay. Two equal signs in them win the pot of that name',
  share: 0.18,
  land(spin) {
    if (spin.kind !== 'free' || spin.result.freeSpinModeId !== chestMode) return;
    const { random } = spin;
    const chests = [...chestsIn(spin.last)];
    const hidden = spin.cellsOf(scatter).filter((cell) => chests.some(({ position }) => position === cell)).length;
    for (const { position } of chests) spin.setIcon(position, chest);
    for (const cell of drawPlainCells(spin, hidden)) spin.setIcon(cell, scatter);
    // Further free spins are news enough.
    if (spin.cellsOf(scatter).length < 3 && random.next(10) < 5) {
      const countOf = (id: number) => chests.filter(({ jackpotId }) => jackpotId === id).length;
      const jackpotId = [0, 0, 0, 0, 0, 0, 1, 1, 1, 2].filter((id) => countOf(id) < 2);
      const [position] = drawPlainCells(spin, 1);
      if (position !== undefined && jackpotId.length) {
        spin.setIcon(position, chest);
        chests.push({ position, jackpotId: random.pick(jackpotId) });
      }
    }
    spin.addFeature('JACKPOT_CHEST', ...chests);
    spin.result.stickyIndexes = chests.map(({ position }) => position);
  },
  settle(spin) {
    const chests = chestsIn(spin.result);
    const newest = chests.length > chestsIn(spin.last).length ? chests.at(-1)!.jackpotId : undefined;
    const cells = chests.filter(({ jackpotId }) => jackpotId === newest).map(({ position }) => position);
    if (newest !== undefined && cells.length === 2) pots.win(spin, newest, cells);
  },
};

/** In free spins each coin pays by itself and turns wild. */
const wildCoins: Rule = {
  name: 'wildCoins',
  says: 'In free spins each coin pays by itself, and turns wild',
  share: 0.085,
  land(spin) {
    if (spin.kind !== 'free') return;
    spin.addWin(cashInSight(spin, coins));
    for (const cell of spin.cellsOf(...Object.keys(coins).map(Number))) spin.changeAfterStop(cell, wild);
  },
};

/** The other kind of free spins doubles the wins of its lines. */
const doubledLines: Rule = {
  name: 'doubledLines',
  says: 'In the other kind of free spins all lines pay twice',
  settle(spin) {
    const { kind, result } = spin;
    if (result.freeSpinModeId !== doubleMode) return;
    result.increasingFreeSpinMultiplier = 2;
    for (const line of kind === 'free' ? result.winLines : []) {
      if (!line.lineIndex) continue;
      spin.addWin(line.winAmount);
      line.winAmount *= 2;
    }
  },
};

export default slotGame({
  id: 286,
  name: 'Genie Chests',
  theme: theme('violet', 'genie, old key, ring, dagger, amphora, crescent moon', {
    16: 'coin',
    17: 'coin',
    18: 'coin',
    19: 'money bag',
    20: 'treasure chest: WILD',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild,
  wilds: [chest],
  engines: 2,
  custom: {
    cashIcons: {
      cashIcons: Object.keys(coins).map(Number),
      multipliers: Object.values(coins),
      enginesMapping: { 0: 0, 1: 1 },
    },
  },
  rules: [
    freeSpins(scatter, { every: 30, modeIds: [chestMode, chestMode, doubleMode], engine: 1 }),
    doubledLines,
    cashIcons(coins, { every: 20 }),
    jackpotChests,
    wildCoins,
    nudgingWild({ every: 18 }),
    pots,
  ],
});
