import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { wildShower } from '#standin/slots/rules/movingIcons';
import { socialJackpot } from '#standin/slots/rules/socialJackpot';
import { slotGame } from '#standin/slots/slotGame';

/** This machine counts the factor of the free spins from 0. */
const factorFromZero: Rule = {
  name: 'factorFromZero',
  settle({ result }) {
    const factor = result.increasingFreeSpinMultiplier;
    if (factor) result.increasingFreeSpinMultiplier = Number(factor) - 1;
  },
};

export default slotGame({
  id: 364,
  name: 'Caped Hero',
  theme: theme('blue', 'superhero, cityscape, high voltage, shield, rocket, gem stone', {
    11: 'trophy: JACKPOT',
    12: 'superhero: WILD',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [12],
  rules: [
    freeSpins(1, { multiplier: 2 }),
    factorFromZero,
    wildShower(),
    jackpots({ icon: 11, every: 35, multipliers: [4, 10, 40] }),
    socialJackpot(),
  ],
});
