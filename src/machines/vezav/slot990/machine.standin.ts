import { theme } from '#standin/art/themes';
import { pickGame } from '#standin/slots/miniGames/pickGames';
import { miniGames } from '#standin/slots/rules/miniGames';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 990,
  name: 'Bonus Fair',
  theme: theme('red', 'circus tent, admission tickets, carousel horse, balloon, popcorn, lollipop'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [miniGames([pickGame], { icon: 10, every: 20 })],
});
