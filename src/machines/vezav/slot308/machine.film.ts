import type { Scenes } from '#test/machines/scenes';

export default {
  // The meter lacks one spin.
  superSpins: { state: { spinProgress: { spins: 29, isFull: false } }, until: ({ results }) => results.length > 1 },
} satisfies Scenes;
