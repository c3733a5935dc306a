import type { Scenes } from '#test/machines/scenes';

export default {
  crownsHighest: { rule: 'crowns', ending: 'richest' },
  miniSlotsHighest: { rule: 'miniSlots', ending: 'richest' },
} satisfies Scenes;
