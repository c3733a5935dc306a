import type { FeatureScenes } from '#test/features/scenes';

export default {
  'Store coupon': {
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
