import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

const mouse = 12;

/** A second wild that turns up on every reel, the first one too. */
const secondWild: Rule = {
  name: 'secondWild',
  says: 'The cat and the mouse both stand in for any symbol',
  shows: mouse,
  stripIcons: [mouse],
};

export default slotGame({
  id: 939,
  name: 'Cat and Mouse',
  theme: theme('violet', 'cat face, yarn, fish, glass of milk, mouse trap, house', { [mouse]: 'mouse face: WILD' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [mouse],
  rules: [freeSpins(1), secondWild],
});
