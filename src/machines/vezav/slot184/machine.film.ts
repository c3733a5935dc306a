import type { Scenes } from '#test/machines/scenes';

/** Two or more icons are missing. */
const panel = (stage: number, steps: number[]) => ({
  rule: 'collection',
  state: { collection: { stage, isOver: false, steps, prize: 0, paid: 0 } },
});

export default {
  lampTripled: { rule: 'lampPrizes', until: ({ results }) => results[0]?.randomEventMultiplier === 3 },
  collections: [panel(0, [2, 3, 3]), panel(1, [3, 4, 4]), panel(2, [7, 0, 0])],
} satisfies Scenes;
