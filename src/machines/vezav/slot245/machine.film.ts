import { first, type Scenes } from '#test/machines/scenes';

export default {
  /** So many coins come that whole rows fall out, and win their pots. */
  fullRow: { rule: 'fallingCoins', draws: { 14: first(10) } },
} satisfies Scenes;
