import type { Scenes } from '#test/machines/scenes';

export default {
  twoStacks: { rule: 'stacks', until: ({ results }) => results[0]!.randomEventMultiplier === 3 },
} satisfies Scenes;
