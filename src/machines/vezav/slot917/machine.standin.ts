import { theme } from '#standin/art/themes';
import { jackpots } from '#standin/slots/rules/jackpots';
import { progress } from '#standin/slots/rules/progress';
import { wheel } from '#standin/slots/rules/wheel';
import { slotGame } from '#standin/slots/slotGame';

const pots = jackpots({ icon: 10 });

export default slotGame({
  id: 917,
  isDemo: true,
  name: 'Sweet Pots',
  theme: theme('teal', 'birthday cake, candy, doughnut, cupcake, strawberry, lollipop', {
    10: 'trophy: JACKPOT',
    11: 'ferris wheel: WHEEL',
    12: 'gem stone',
    13: 'old key',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    wheel(11, { jackpots: pots, sectors: [2, 5, 3, { jackpot: 0 }, 2, 4, 3, 25, 2, 6, { jackpot: 1 }, 8] }),
    pots,
    progress(12),
    progress(13, { id: 5, size: 4, share: 0.04 }),
  ],
});
