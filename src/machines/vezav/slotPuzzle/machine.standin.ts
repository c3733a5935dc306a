import { theme } from '#standin/art/themes';
import { enabledPeriod, progress } from '#standin/slots/rules/progress';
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
  rules: [progress(undefined, { id: 5, size: 9 }), enabledPeriod()],
});
