import type { Scenes } from '#test/machines/scenes';

export default {
  // The puzzle lacks two pieces.
  wholePuzzle: [{}, { rule: 'puzzle', state: { puzzle: { pieces: 7, saved: 4800 } } }],
} satisfies Scenes;
