import { theme } from '#standin/art/themes';
import { harborGame } from '../slot137/machine.standin';

export default harborGame({
  id: 924,
  name: 'Penguin Pier',
  follows: 137,
  theme: theme('night', 'penguin, fishing pole, fish, squid, snowman, gloves', { 11: 'ice' }),
});
