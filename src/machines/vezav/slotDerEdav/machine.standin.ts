import { theme } from '#standin/art/themes';
import { duelGame } from '../slot336/machine.standin';

export default duelGame(
  908,
  'Vampire Duel',
  theme('violet', 'vampire, full moon, bat, coffin, garlic, candle', {
    11: 'blue heart',
    12: 'red heart',
    13: 'green heart',
  }),
  336,
);
