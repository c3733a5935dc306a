import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { wildReels } from '#standin/slots/rules/wildReels';
import { slotGame } from '#standin/slots/slotGame';

const tallWild = 15;

export default slotGame({
  id: 903,
  name: 'Foxwood Gold',
  theme: theme('orange', 'fox, owl, hedgehog, chestnut, maple leaf, mushroom', { [tallWild]: 'deciduous tree: WILD' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [tallWild],
  rules: [freeSpins(1), wildReels(tallWild)],
});
