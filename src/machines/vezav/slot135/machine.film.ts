import type { Scenes } from '#test/machines/scenes';

export default {
  /** Each re-spin brings a frog. */
  manyFrogs: { rule: 'reSpins', draws: { 2: 1 } },
} satisfies Scenes;
