import { theme } from '#standin/art/themes';
import { slotGame } from '#standin/slots/slotGame';
import slot129 from '../slot129/machine.standin';

/** The game of machine 129 under another theme. */
export default slotGame({
  ...slot129.game.description,
  id: 906,
  follows: 129,
  name: 'Elephant Parade',
  theme: theme('pink', 'elephant, peacock, mango, ring, tiger, amphora', {
    12: 'glowing star: +3',
    13: 'gem stone',
  }),
});
