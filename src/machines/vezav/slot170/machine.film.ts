import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  fullBoard: { rule: 'quickHits', draws: { 30: oneIn(3) } },
} satisfies Scenes;
