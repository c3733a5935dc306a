import type { Scenes } from '#test/machines/scenes';

export default {
  wheelsBest: { rule: 'progress', ending: 'richest' },
  wheelsWorst: { rule: 'progress', ending: 'poorest' },
} satisfies Scenes;
