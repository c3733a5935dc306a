import { answers } from '#standin/answers';
import { PaymentPageType } from '../../enums/PaymentPageType';
import { SkuId } from '../../enums/SkuId';
import { offerOptions } from '../payments/InternalPurchaseApi.standin';
import { chest } from '../rewards/BundlesApi.standin';
import { DepositBoxPaymentsApi } from './DepositBoxPaymentsApi';

export default answers(DepositBoxPaymentsApi, {
  getPaymentPage: (_fields, player) => {
    const paymentPageId = PaymentPageType.VarnicaVault;
    const options = offerOptions(player, paymentPageId, [
      [
        2.99,
        { skuId: SkuId.DepositBox, skuData: { amount: 1 } },
        chest(1),
        { skuId: SkuId.GoldenWheelSpin, skuData: {} },
      ],
    ]);
    return { paymentPageId, qlmMultiplier: 1, options };
  },
});
