import type { Next, Scenes } from '#test/machines/scenes';

/** These come after the first ten, and at no other machine. */
const best = (opened: number): Next => ({
  rule: 'miniGame',
  state: { miniGame: { opened, choices: [] } },
  ending: 'richest',
});

export default {
  spinsWheel: best(15),
  levelPicks2: best(18),
  levelPicks3: best(19),
  jackpotPanelWheel: best(20),
  boostWheels: best(21),
} satisfies Scenes;
