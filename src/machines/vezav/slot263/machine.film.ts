import type { Scenes } from '#test/machines/scenes';

export default {
  highestPot: { rule: 'jackpotWheel', ending: 'richest' },
} satisfies Scenes;
