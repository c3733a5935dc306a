import type { Scenes } from '#test/machines/scenes';

export default {
  /** Each re-spin brings a sparkler, until the board is full. */
  allSparklers: { rule: 'reSpins', draws: { 100: 0 }, every: 6 },
} satisfies Scenes;
