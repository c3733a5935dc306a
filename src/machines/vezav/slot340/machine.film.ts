import type { Scenes } from '#test/machines/scenes';

export default {
  // Its minute begins with the spin after it.
  hearts: [{ rule: 'frenzy' }, {}, {}],
} satisfies Scenes;
