import type { Scenes } from '#test/machines/scenes';

export default {
  // The safe holds plain free spins.
  safeFreeSpins: { rule: 'freeSpins', draws: { 3: 0 } },
} satisfies Scenes;
