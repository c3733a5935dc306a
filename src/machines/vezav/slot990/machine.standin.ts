import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { reSpins } from '#standin/slots/rules/reSpins';
import { socialJackpot } from '#standin/slots/rules/socialJackpot';
import { slotGame } from '#standin/slots/slotGame';
export default slotGame({
  id: 990,
  name: 'Flow Trial',
  theme: theme('night', 'owl, glowing star, bell, cherries, grapes, lemon', { 10: 'coin: BONUS' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { count: 2 }), reSpins(10), socialJackpot()],
});
