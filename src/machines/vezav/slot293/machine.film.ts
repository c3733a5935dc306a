import type { Scenes } from '#test/machines/scenes';

export default {
  // Each re-spin brings one more, until the board is full.
  allPots: { rule: 'reSpins', draws: { 100: 0 }, every: 6 },
} satisfies Scenes;
