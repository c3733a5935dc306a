import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { trainPots, trainSocks } from '#standin/slots/rules/train';
import { slotGame } from '#standin/slots/slotGame';
import type { Table } from '#standin/slots/Table';

/** By level, the sectors in total bets. "UP" leads to the next one. */
const levels = [
  [1, 2, 3, 'UP', 1, 5, 2, 'UP'],
  [3, 5, 8, 'UP', 4, 10, 6, 15],
  [10, 15, 20, 40, 12, 25, 30, 100],
] as const;
const wheelEvery = 34;
const valueFrom = (level: number): number =>
  levels[level]!.reduce<number>((sum, sector) => sum + (sector === 'UP' ? valueFrom(level + 1) : sector) / 8, 0);

const wheelOf = (table: Table) => table.state(wheelLevels, () => ({ answers: [] as object[] }));

export const wheelLevels: Rule = {
  name: 'wheelLevels',
  says: 'Three turn the wheel, whose UP leads to a better one',
  every: wheelEvery,
  trigger: { icon: 10, count: 3 },
  share: valueFrom(0) / wheelEvery,
  custom: {
    // The prizes stand in turn on both halves of the wheel.
    sectorConfig: levels.map((sectors) =>
      sectors.map((_, prizeId) => ({ prizeId, displayIndex: (prizeId * 3) % sectors.length })),
    ),
    ReSpins: [0, 0, 0, 0, 0],
    FreeSpins: [1, 1, 1, 1, 1],
  },
  settle(spin, isDue) {
    if (!isDue) return;
    wheelOf(spin).answers = [];
    spin.openBonus(wheelLevels);
  },
  pick(table, { isStart, choice }) {
    const { answers } = wheelOf(table);
    const level = answers.length;
    if (isStart) return { bonusState: level ? 'RESTORED' : 'OPEN', bonusLevel: level, totalbet: table.totalBet };
    // The choice is the level, so a pick that is sent again is known.
    const known = answers[choice];
    if (known) return known;
    const sectors = levels[level]!;
    const won = table.random.next(sectors.length);
    const bonusPrizeMessages = sectors.map((sector, prizeId) => ({
      prizeId,
      prizeType: sector === 'UP' ? 'UP' : 'COIN',
      value: sector === 'UP' ? 0 : sector * table.totalBet,
      won: prizeId === won,
    }));
    const prize = sectors[won]!;
    const state =
      prize === 'UP' ? { bonusState: 'OPEN', bonusLevel: level + 1 } : table.closeBonus(prize * table.totalBet);
    const answer = { ...state, bonusPrizeMessages };
    answers.push(answer);
    return answer;
  },
};

export default slotGame({
  id: 248,
  name: 'Sock Express',
  theme: theme('red', 'socks, scarf, gloves, yarn, teddy bear, kimono', {
    0: 'socks',
    10: 'ferris wheel: WHEEL',
    11: 'socks: SOCK',
    12: 'socks',
    13: 'snowflake',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    freeSpins(1, { modeIds: [0, 1] }),
    trainSocks('Three socks stay for re-spins. Then the train brings a prize for each, and one of the pots for five'),
    wheelLevels,
    trainPots,
  ],
});
