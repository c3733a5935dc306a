import type { Scenes } from '#test/machines/scenes';

export default {
  /** Each free spin brings him on one reel more. */
  allReels: { rule: 'freeSpins', draws: { 3: 0 } },
} satisfies Scenes;
