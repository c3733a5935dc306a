import { theme } from '#standin/art/themes';
import { pickGame } from '#standin/slots/miniGames/pickGames';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { bigIcons, stickyWilds } from '#standin/slots/rules/movingIcons';
import { progressBonus } from '#standin/slots/rules/progressBonus';
import { reSpins } from '#standin/slots/rules/reSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 112,
  name: 'Giant Gems',
  theme: theme('violet', 'gem stone, ring, crown, crystal ball, red heart, large orange diamond', {
    12: 'old key',
    13: 'glowing star: RE-SPIN',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  engines: 5,
  fieldCount: 4,
  rules: [
    freeSpins(1, { count: 4 }),
    stickyWilds(),
    bigIcons([3, 4, 5, 6]),
    reSpins(13),
    ...progressBonus(12, [pickGame], { every: 35 }),
  ],
});
