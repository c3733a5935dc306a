import { DAY } from '#core/dates';
import type { FeatureScenes } from '#test/features/scenes';

export default {
  'Coin pusher': {
    timeOver: {
      prepare: (player) => player.advanceClock(14 * DAY - (player.now % (14 * DAY)) - 20_000),
      way: ['DavaZiridTabButton.tabBtn', 20_000],
    },
  },
} satisfies FeatureScenes;
