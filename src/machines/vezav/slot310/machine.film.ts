import type { Scenes } from '#test/machines/scenes';
import { Slot310TileMapConfig } from './Slot310Config';

const { walkingWidth: columns, walkingHeight: rows } = new Slot310TileMapConfig();
/** Next to the shore. */
const at = columns * (rows - 1) - columns / 2;

export default {
  // A step down leads to the end of the map, and the next spin begins on a new one.
  shore: [
    {
      state: { treasureMap: { tiles: Array(columns * rows).fill(0), visited: [at], at } },
      until: ({ bets }) => bets === 5,
    },
    {},
  ],
} satisfies Scenes;
