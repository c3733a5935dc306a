import { type Scenes, winsPot } from '#test/machines/scenes';

export default {
  majorPot: { rule: 'holdAndSpin', until: winsPot(3) },
} satisfies Scenes;
