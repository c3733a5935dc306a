import type { FeatureScenes } from '#test/features/scenes';

const openChest = ['VudavEzozodPotPopup.openBtn', 'VudavEzozodPotPopup.collectBtn', 1000] as const;
const spin = [
  'TopPanel.buyCoinsBtn',
  { press: 'NewStoreItem.buyBtn', withText: '$19.99' },
  'PurchaseSuccessfulPopup.collectBtn',
  'StampCardScreen.collectBtn',
  'PromotionWheel.spinBtn',
  'PromotionWheel.collectBtn',
  ...openChest,
] as const;

export default {
  'Promotion wheel': {
    /** Stars, a chest, experience and coins. */
    allKinds: {
      prepare: (player) => player.setNextOutcome('wheel', 2, 4, 6, 1),
      way: [...spin, ...spin, ...openChest, ...spin, ...spin],
    },
  },
} satisfies FeatureScenes;
