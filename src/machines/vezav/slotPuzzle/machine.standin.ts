import { theme } from '#standin/art/themes';
import { puzzle } from '#standin/slots/rules/puzzle';
import { openingSlotsGame } from '../slot119/machine.standin';

export default openingSlotsGame({
  id: 920,
  name: 'Puzzle Sleuth',
  follows: 119,
  theme: theme('orange', 'magnifying glass tilted left, footprints, old key, hourglass done, detective, candle', {
    10: 'trophy: JACKPOT',
    11: 'coin',
    12: 'coin',
    13: 'puzzle piece',
  }),
  rules: [...puzzle({ id: 5, shows: 13 })],
});
