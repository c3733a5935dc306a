import { DAY } from '#core/dates';
import { answers } from '#standin/answers';
import { SocialJackpotApi } from './SocialJackpotApi';

const pools = [
  { seed: 250_000, minBet: 100, lastWinnerName: 'Robin' },
  { seed: 2_500_000, minBet: 1000, lastWinnerName: 'Alex' },
  { seed: 25_000_000, minBet: 10_000, lastWinnerName: 'Sam' },
];

/** Each pool doubles in the course of a day, and is won at its end. */
export default answers(SocialJackpotApi, {
  getJackpotsAsync: (_fields, { now }) => {
    const prizePools = pools.map(({ seed, minBet, lastWinnerName }, jackpotIndex) => ({
      jackpotIndex,
      amount: Math.round(seed * (1 + (now % DAY) / DAY)),
      lastWinnerName,
      betRange: { minBet, maxBet: 1_000_000 },
    }));
    return {
      jackpots: [{ jackpotType: 'Regular', jackpotInstanceId: Math.floor(now / DAY), prizePools, configGroupIds: [1] }],
      machineIdsByConfigGroup: { 1: [105, 108, 237, 305, 317, 330, 343, 349, 360, 363, 364, 372] },
    };
  },
});
