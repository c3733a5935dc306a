import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  /** The fifth series is played for the average bet. */
  super: [
    { rule: 'frameReSpins', state: { frameReSpins: { isOn: false, side: 1, progress: 3, bet: 0 } }, every: 4 },
    { rule: 'frameReSpins', draws: { 11: oneIn(3) } },
  ],
  plusOne: { rule: 'frameReSpins', draws: { 45: oneIn(4) } },
  /** The first free spin shows no giant, and all others do. */
  freeSpinsMode1: { rule: 'freeSpins', draws: { 2: (_call, { seat }) => (seat.last?.freeSpins ? 0 : 1) } },
} satisfies Scenes;
