import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { reSpins } from '#standin/slots/rules/reSpins';
import { wildReels } from '#standin/slots/rules/wildReels';
import { slotGame } from '#standin/slots/slotGame';

const wild = 2;
const sparkler = 13;

export default slotGame({
  id: 943,
  name: 'Chili Stars',
  theme: theme('red', 'hot pepper, sun with face, taco, burrito, avocado, guitar', { [sparkler]: 'sparkler: RE-SPIN' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wilds: [wild],
  rules: [freeSpins(1), reSpins(sparkler, { every: 20 }), wildReels(wild, { grows: true, every: 10 })],
});
