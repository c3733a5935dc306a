import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 184,
  name: 'Goblin Cave',
  theme: theme('green', 'troll, gem stone, mushroom, bat, candle, spider'),
});
