import { type Scenes, winsPot } from '#test/machines/scenes';

export default {
  pot: { rule: 'coins', until: winsPot(1) },
  spinsOfWheel: { rule: 'wheel', until: ({ results }) => results.length > 1 },
} satisfies Scenes;
