import type { Scenes } from '#test/machines/scenes';

export default {
  /** The last spin of the trail at the lowest bet. */
  wildTrail: { state: { footprints: { 10: { steps: 9, cells: [0, 6, 7, 12] } } }, until: ({ bets }) => bets > 0 },
} satisfies Scenes;
