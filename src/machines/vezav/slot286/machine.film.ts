import { type Scenes, winsPot } from '#test/machines/scenes';

export default {
  // Two chests with equal signs.
  potOfChests: { rule: 'freeSpins', until: winsPot(1) },
} satisfies Scenes;
