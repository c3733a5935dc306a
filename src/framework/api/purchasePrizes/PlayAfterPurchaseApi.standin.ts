import { answers, ErrorCodes, refuse } from '#standin/answers';
import { SkuIdTools } from '../../enums/SkuId';
import { describePrize } from './ExtraPrizeApi.standin';
import { PlayAfterPurchaseApi, PrizeStatus } from './PlayAfterPurchaseApi';

const shares = [0.2, 0.3, 0.5];

export default answers(PlayAfterPurchaseApi, {
  getRecentlyPurchasedBenefit: ({ prizeSkuId, percent }, player) => {
    const skuId = SkuIdTools.fromText(prizeSkuId, undefined) ?? refuse(ErrorCodes.BAD_REQUEST, 'no such SKU');
    const purchaseInfo = describePrize(player, skuId, Number(percent));
    const prizes = shares.map((share, position) => ({
      position,
      skuReward: { skuId, skuData: { amount: Math.round(purchaseInfo.amount * share) } },
      status: position === 0 ? PrizeStatus.Available : PrizeStatus.Not_Available,
    }));
    return { purchaseInfo, prizes };
  },
});
