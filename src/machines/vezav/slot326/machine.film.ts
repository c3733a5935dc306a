import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  fullBoards: { rule: 'boards', draws: { 14: oneIn(3) } },
} satisfies Scenes;
