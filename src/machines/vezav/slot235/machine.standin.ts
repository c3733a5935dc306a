import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 235,
  name: 'Diamond Deck',
  theme: theme('blue', 'gem stone, joker, game die, crown, heart suit, top hat'),
});
