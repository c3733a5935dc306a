import { SECOND } from '#core/dates';
import type { FeatureScenes } from '#test/features/scenes';
import { storeCoupons } from '../../common/store/storeDeals.standin';

export default {
  'Store coupon': {
    timeOver: {
      prepare: (player) => {
        const [coupon] = player.state(storeCoupons);
        player.state(storeCoupons)[0] = { ...coupon!, expiration: player.now + 20 * SECOND };
      },
      way: ['TopPanel.buyCoinsBtn', 'StoreCoupon.applyBtn', 20_000],
    },
    used: {
      way: [
        'TopPanel.buyCoinsBtn',
        'StoreCoupon.applyBtn',
        { press: 'NewStoreItem.buyBtn', withText: '$4.99' },
        'PurchaseSuccessfulPopup.collectBtn',
        'StampCardScreen.collectBtn',
        'TopPanel.buyCoinsBtn',
      ],
    },
  },
} satisfies FeatureScenes;
