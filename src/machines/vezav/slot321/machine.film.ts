import type { Scenes } from '#test/machines/scenes';

export default {
  // The full reel has a pot.
  pot: { rule: 'keptCoins', draws: { 5: 0 } },
} satisfies Scenes;
