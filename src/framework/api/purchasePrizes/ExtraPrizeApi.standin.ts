import { answers, type Player } from '#standin/answers';
import type { SkuId } from '../../enums/SkuId';
import { lastBoughtCoins } from '../payments/InternalPurchaseApi.standin';
import { ExtraPrizeApi } from './ExtraPrizeApi';

const purchasedBy = (player: Player) => lastBoughtCoins(player) ?? 1_000_000;

/** A prize is a share of what was bought. */
export const describePrize = (player: Player, prizeSkuId: SkuId, percent: number) => ({
  skuId: prizeSkuId,
  purchaseSkuData: { prizeSkuId, percent },
  purchasedAmount: purchasedBy(player),
  amount: Math.round(purchasedBy(player) * percent),
});

export default answers(ExtraPrizeApi, {
  getExtraPrizeBenefit: ({ prizes }, player) => ({
    prizes: prizes.map(({ prizeSkuId, percent }) => describePrize(player, prizeSkuId, percent)),
  }),
});
