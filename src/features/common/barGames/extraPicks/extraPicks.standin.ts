import { barGameOf } from '#framework/api/boardGames/BarAccumulationApi.standin';
import { coins, type Unit } from '#framework/api/rewards/BundlesApi.standin';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { paymentPage } from '../../payments/pages/PaymentPageApi.standin';

/** All bar games share the page. It sells picks for the one that is on. */
export default [
  paymentPage({ sells: PaymentType.ExtraPicks }, (player) => {
    const gameType = barGameOf(player);
    const picks = (pickAmount: number): Unit => ({ skuId: SkuId.ExtraPicks, skuData: { gameType, pickAmount } });
    return [
      [1.99, coins(100_000), picks(5)],
      [4.99, coins(300_000), picks(15)],
      [9.99, coins(750_000), picks(35)],
    ];
  }),
];
