import { oneIn, type Scenes, winsPot } from '#test/machines/scenes';

export default {
  /** All rows turn to gold. */
  goldenPot: {
    rule: 'holdAndSpin',
    draws: { 20: oneIn(2) },
    until: (series) => winsPot(3)(series) && !winsPot(2)(series),
  },
} satisfies Scenes;
