import { type Scenes, wins } from '#test/machines/scenes';

export default {
  /** Eggs of all five colors win the pot. */
  pot: { rule: 'eggs', until: wins(15) },
  /** Nothing golden and no pot: the bet comes back. */
  consolation: {
    rule: 'eggs',
    until: ({ results }) => JSON.stringify(results.at(-1)!.features).includes('"consolationPrize":200'),
  },
} satisfies Scenes;
