import type { Scenes } from '#test/machines/scenes';

export default {
  /** All bowls are full of treats. */
  superFreeSpins: { rule: 'freeSpins', state: { treats: { count: 15 } } },
} satisfies Scenes;
