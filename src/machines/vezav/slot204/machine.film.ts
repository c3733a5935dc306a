import type { Scenes } from '#test/machines/scenes';

export default {
  /** The one re-spin brings the last coin, and the others follow. */
  lastCoinFound: { rule: 'lastCoin', until: ({ results }) => results.length > 2 },
} satisfies Scenes;
