import { theme } from '#standin/art/themes';
import { cometGame } from '../slot305/machine.standin';

export default cometGame({
  id: 360,
  name: 'Skunk Disco',
  follows: 305,
  theme: theme('violet', 'skunk, mirror ball, guitar, microphone, roller skate, headphone', {
    12: 'trumpet: GIANT',
  }),
});
