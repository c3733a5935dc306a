import { first, oneIn, type Scenes } from '#test/machines/scenes';

export default {
  /** The fifth series is played for the average bet. */
  super: [
    {
      rule: 'frameReSpins',
      state: { frameReSpins: { isOn: false, side: 1, progress: 3, bet: 0 } },
      draws: { 11: 1 },
      every: 6,
    },
    { rule: 'frameReSpins', draws: { 11: oneIn(3) } },
  ],
  plusOne: { rule: 'frameReSpins', draws: { 45: first(1) } },
  /** The first free spin shows no giant, and all others do. */
  freeSpinsMode1: { rule: 'freeSpins', draws: { 2: (_call, { seat }) => (seat.last?.freeSpins ? 0 : 1) } },
} satisfies Scenes;
