import type { FeatureScenes } from '#test/features/scenes';

const buy = (price: string) =>
  [
    'TopPanel.buyCoinsBtn',
    { press: 'NewStoreItem.buyBtn', withText: price },
    'PurchaseSuccessfulPopup.collectBtn',
    2000,
    'StampCardScreen.collectBtn',
    1500,
  ] as const;

export default {
  'Stamp card': {
    fullThenNew: { way: [...buy('$1.99'), ...buy('$1.99'), 'TopPanel.buyCoinsBtn', 'NewStoreStampIndicator.stampBtn'] },
  },
} satisfies FeatureScenes;
