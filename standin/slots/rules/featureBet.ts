import type { Rule } from '../Rule';

/** Offers whole factors of the bet. Other rules read the chosen one as `table.seat.betFactor`. */
export const featureBet = (...betFactors: number[]): Rule => ({
  name: 'featureBet',
  betFactors,
  start(_table, answer) {
    const offered = betFactors.map((value, index) => ({ id: index + 1, levelId: 1, value, type: 'BetMultiplier' }));
    answer.gameFeatures = [...(answer.gameFeatures as object[]), ...offered];
  },
});
