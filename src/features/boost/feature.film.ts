import type { FeatureScenes } from '#test/features/scenes';

export default {
  'Boost mode': {
    bought: {
      way: [
        { press: 'SidePanelTabButton.tabBtn', withText: 'Boost' },
        'BuyBoostPopup.buyBtn',
        'PurchaseSuccessfulPopup.collectBtn',
        3000,
        'TopPanel.buyCoinsBtn',
        3000,
      ],
    },
  },
} satisfies FeatureScenes;
