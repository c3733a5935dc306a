import type { Scenes } from '#test/machines/scenes';

export default {
  mostRapids: { rule: 'rapids', ending: 'richest' },
} satisfies Scenes;
