import type { Next, Scenes } from '#test/machines/scenes';

/** The full baskets give their powers to the re-spins. */
const baskets = (...next: string[]): Next => ({
  rule: 'holdAndSpin',
  state: { baskets: { colors: [], next, counts: [4, 4, 4] } },
  until: ({ results }) => results.length < 8,
});

export default {
  red: baskets('red'),
  green: baskets('green'),
  blue: baskets('blue'),
  greenAndBlue: baskets('green', 'blue'),
} satisfies Scenes;
