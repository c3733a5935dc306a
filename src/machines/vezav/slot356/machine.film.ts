import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  /** A full slot wins the mega pot, and its bonus reel stops on coins. */
  mega: { rule: 'slots', draws: { 6: 0, 20: oneIn(2), 4: 3 } },
  /** Two full slots win it once. */
  doubleFull: { rule: 'slots', draws: { 6: 5, 20: oneIn(2), 4: 2 } },
  afterLineWin: { rule: 'slots', draws: { 6: 0 }, until: ({ results }) => results[0]!.winAmount > 100 },
} satisfies Scenes;
