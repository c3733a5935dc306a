import { theme } from '#standin/art/themes';
import { puzzle } from '#standin/slots/rules/puzzle';
import { openingSlotsGame } from '../slot119/machine.standin';

export default openingSlotsGame({
  id: 920,
  name: 'Puzzle Sleuth',
  follows: 119,
  theme: theme('orange', 'detective, magnifying glass tilted left, old key, hourglass done, footprints, candle', {
    10: 'trophy: JACKPOT',
    11: 'coin',
    12: 'coin',
    13: 'puzzle piece',
  }),
  rules: [...puzzle({ id: 5, shows: 13 })],
});
