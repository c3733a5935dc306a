import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 276,
  name: 'Frost Crown',
  theme: theme('blue', 'crown, snowflake, polar bear, penguin, snowman, ice'),
});
