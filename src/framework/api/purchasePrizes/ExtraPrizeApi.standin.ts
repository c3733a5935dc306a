import { answers } from '#standin/answers';
import { type SkuId } from '../../enums/SkuId';
import { ExtraPrizeApi } from './ExtraPrizeApi';

const LAST_PURCHASE = 1_000_000;

/** A prize is a share of what was bought. */
export const describePrize = (prizeSkuId: SkuId, percent: number) => ({
  skuId: prizeSkuId,
  purchaseSkuData: { prizeSkuId, percent },
  purchasedAmount: LAST_PURCHASE,
  amount: Math.round(LAST_PURCHASE * percent),
});

export default answers(ExtraPrizeApi, {
  getExtraPrizeBenefit: ({ prizes }) => ({
    prizes: prizes.map(({ prizeSkuId, percent }) => describePrize(prizeSkuId, percent)),
  }),
});
