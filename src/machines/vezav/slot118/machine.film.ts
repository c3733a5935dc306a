import type { Scenes } from '#test/machines/scenes';

export default {
  miniSlotsHighest: { rule: 'miniSlots', ending: 'richest' },
} satisfies Scenes;
