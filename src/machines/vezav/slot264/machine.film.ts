import type { Scenes } from '#test/machines/scenes';

export default {
  pots: { rule: 'magnets', ending: 'richest' },
} satisfies Scenes;
