import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 290,
  name: 'Velvet Sevens',
  theme: theme('violet', 'cherries, bell, glowing star, gem stone, grapes, watermelon'),
});
