import type { Scenes } from '#test/machines/scenes';

export default {
  /** Fireworks multiply the chips around them, and a pot is among these. */
  fireworks: { rule: 'stickyChips', ending: 'richest' },
} satisfies Scenes;
