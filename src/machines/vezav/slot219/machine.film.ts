import type { Scenes } from '#test/machines/scenes';

export default {
  /** The bonus reel multiplies all coins by its greatest factor. */
  factor: { rule: 'holdAndSpin', ending: 'richest' },
} satisfies Scenes;
