import { oneIn, type Scenes } from '#test/machines/scenes';

export default {
  /** The lines of the first spin pay, and a sock on each reel brings one of the pots. */
  allSocks: {
    rule: 'socks',
    draws: { 7: oneIn(2) },
    until: ({ results }) => results[0]!.winAmount > 0 && JSON.stringify(results.at(-1)!.features).includes('"JACKPOT"'),
  },
} satisfies Scenes;
