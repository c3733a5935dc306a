import type { Scenes } from '#test/machines/scenes';

export default {
  potOfWheel: {
    rule: 'holdAndSpin',
    until: ({ results }) => results.at(-1)!.stickyIndexes.length >= 8,
    draws: { 8: 0 },
  },
  scatterShower: { rule: 'freeSpins', draws: { 2: 0 } },
} satisfies Scenes;
