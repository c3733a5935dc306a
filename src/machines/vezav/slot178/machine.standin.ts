import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 178,
  name: 'Desert Coins',
  theme: theme('orange', 'camel, coin, cactus, scorpion, amphora, snake'),
});
