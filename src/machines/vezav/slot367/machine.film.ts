import type { Next, Scenes } from '#test/machines/scenes';

const paysTimes = (factor: number): Next => ({
  rule: 'freeSpins',
  until: ({ results }) => results[1]?.increasingFreeSpinMultiplier === factor,
});

export default { fourScatters: paysTimes(2), fiveScatters: paysTimes(3) } satisfies Scenes;
