import { theme } from '#standin/art/themes';
import { giftsGame, giftSymbols } from '../slot203/machine.standin';

export default giftsGame({
  id: 234,
  name: 'Snowman Gifts',
  follows: 203,
  hasGoblins: false,
  theme: theme('blue', 'snowman, snowflake, deer, gloves, scarf, candy', giftSymbols),
});
