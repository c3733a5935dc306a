import type { Scenes } from '#test/machines/scenes';
import { scatterWin } from '#test/machines/tapes';

export default {
  /** Each free spin brings three coins, so all four slots are open after the third, and then reels turn wild. */
  async wildReels({ game, playAsync, loseAsync }) {
    const coins = { id: 0, currentProgress: 0, progressiveSize: 3 };
    const start = { ...scatterWin(game, 8), activeGameZones: [0], progressiveStates: [coins] };
    await playAsync('wildReels', { results: [start], draws: { 7: 6 }, every: 5 });
    await loseAsync('after-wildReels');
  },
} satisfies Scenes;
