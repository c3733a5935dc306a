import { theme } from '#standin/art/themes';
import { game283 } from '#standin/slots/externalBonus/wheelGames';
import type { Rule } from '#standin/slots/Rule';
import { externalBonus } from '#standin/slots/rules/externalBonus';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { slotGame } from '#standin/slots/slotGame';

const scatter = 1;
const wild = 2;
const icons = [3, 4, 5, 6, 7, 8, 9];
const zoneOf = (result: Record<string, unknown>) => (result.activeGameZones as number[] | undefined)?.[0] ?? 0;

const pots = jackpots({ every: 60, multipliers: [3, 8, 20, 50, 150] });

/** Each series is played in one of two zones: on reels with more wilds, or on those with the dear icons. */
const zoneSpins: Rule = {
  ...freeSpins(scatter, { every: 28, count: 7, reTriggers: false }),
  says: 'Three pay twice your bet, and win 7 free spins among wilds or dear symbols',
  fields: ({ kind, game, last }) => (kind === 'free' ? [game.engines[1 + zoneOf(last)]!] : undefined),
  settle(spin, isDue) {
    const { kind, last, result, random } = spin;
    if (kind === 'free') result.activeGameZones = [zoneOf(last)];
    if (!isDue) return;
    result.activeGameZones = [random.next(2)];
    spin.addWin(2 * spin.totalBet, spin.cellsOf(scatter), true);
    spin.addFreeSpins(7);
  },
};

export default slotGame({
  id: 283,
  name: 'Alpine Rider',
  theme: theme('teal', 'snowboarder, snow capped mountain, evergreen tree, hut, snowflake, hot beverage', {
    10: 'ferris wheel: WHEEL',
  }),
  icons,
  wild,
  engines: [{}, { icons: [...icons, wild, wild] }, { icons: [3, 4, 5, 6, wild] }],
  rules: [zoneSpins, externalBonus([game283], { icon: 10, every: 40, jackpots: pots }), pots],
});
