import { theme } from '#standin/art/themes';
import { pickGame } from '#standin/slots/miniGames/pickGames';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { miniGames } from '#standin/slots/rules/miniGames';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 905,
  name: 'Pocket Cheese',
  theme: theme('gold', 'mouse face, cheese wedge, peanuts, strawberry, pretzel, herb', {
    10: 'wrapped gift: BONUS',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), miniGames([pickGame], { icon: 10, every: 25 })],
});
