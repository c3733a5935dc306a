import { answers, numbersIn } from '#standin/answers';
import { ContestRewardBundlesApi } from './ContestRewardBundlesApi';

export const contestPrizeRanges = [
  { placeFrom: 1, placeTo: 1, bundleId: 319 },
  { placeFrom: 2, placeTo: 3, bundleId: 309 },
  { placeFrom: 4, placeTo: 10, bundleId: 303 },
];

export default answers(ContestRewardBundlesApi, {
  getRewardBundlesAsync: ({ contestInstanceIds }) => ({
    rewardBundles: new Map(numbersIn(contestInstanceIds).map((id) => [id, contestPrizeRanges])),
  }),
});
