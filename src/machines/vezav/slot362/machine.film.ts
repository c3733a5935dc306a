import { type Scenes, wins } from '#test/machines/scenes';

export default {
  /** The bets of a line have nine spins behind them. */
  tenthSpin: { state: { hops: { 10: 9 } }, until: wins(1) },
} satisfies Scenes;
