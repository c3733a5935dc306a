import { type Scenes, winsPot } from '#test/machines/scenes';

export default {
  miniPot: { rule: 'holdAndSpin', until: winsPot(1) },
} satisfies Scenes;
