import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  /** Pearls on all cells double the pots of the zones, and win the largest one. */
  allPearls: { rule: 'pearls', draws: { 18: oneIn(2), 9: oneIn(2) }, ending: 'richest' },
} satisfies Scenes;
