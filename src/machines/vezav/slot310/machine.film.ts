import type { Next, Scenes } from '#test/machines/scenes';

/** All reels show an arrow, which points down. */
const down: Next = { draws: { 3: (call) => (call % 2 ? 0 : 2) } };

export default {
  // The way leads to the end of the map, and then over a new one.
  shore: [down, down, down, {}],
} satisfies Scenes;
