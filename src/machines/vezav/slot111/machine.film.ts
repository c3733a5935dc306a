import type { Scenes } from '#test/machines/scenes';
import { scatterWin } from '#test/machines/tapes';

export default {
  /** Each free spin brings a coin for each pot, so all are full after the fourth. */
  async fullPots({ game, playAsync, loseAsync }) {
    await playAsync('fullPots', { results: [scatterWin(game, 6)], draws: { 5: 0 }, every: 4 });
    await loseAsync('after-fullPots');
  },
} satisfies Scenes;
