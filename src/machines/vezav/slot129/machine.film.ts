import type { Scenes } from '#test/machines/scenes';

export default {
  goldenScatter: { rule: 'freeSpins', until: ({ results }) => !!results[0]?.viewReels.flat().includes(12) },
  chestsBest: { rule: 'progress', ending: 'richest' },
  chestsWorst: { rule: 'progress', ending: 'poorest' },
} satisfies Scenes;
