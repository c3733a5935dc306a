import { MINUTE } from '#core/dates';
import { FeatureType } from '#framework/enums/FeatureType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { playable } from '#standin/features';
import { paymentPage } from '../../common/payments/pages/PaymentPageApi.standin';
import { showPalace } from '../palace.standin';

const stars = (amount: number) => ({ skuId: SkuId.PalaceGoldies, skuData: { amount } });
/** Doubles what the SKU names for a while. */
export const palaceBooster = (skuId: SkuId.DoubleGoldies | SkuId.DoubleLeavesBonus, minutes: number) => ({
  skuId,
  skuData: { multiplier_reward: { options: [{ value: 2, durationInMillis: minutes * MINUTE }] } },
});

export default [
  paymentPage({ sells: PaymentType.PalaceGoldies }, [
    [1.99, stars(10)],
    [4.99, stars(25), palaceBooster(SkuId.DoubleGoldies, 30)],
    [9.99, stars(60), palaceBooster(SkuId.DoubleGoldies, 60)],
  ]),
  playable({
    name: 'Palace stars',
    level: 13,
    where: 'The green "+" beside the stars of the palace sells more of them.',
    way: [
      'PalaceTabButton.tabBtn',
      'PalaceGoldiesIndication.goldyPPBtn',
      'PalaceGoldiesPage.buyBtns[0]',
      'PurchaseSuccessfulPopup.collectBtn',
      'PalaceBuildButton.buildBtn',
    ],
    needs: ['Palace'],
    switches: [FeatureType.PalaceGoldiesPP],
    show: (player) => showPalace(player, { stars: 3 }),
  }),
];
