import type { FeatureScenes } from '#test/features/scenes';

const buy = [
  'TopPanel.buyCoinsBtn',
  { press: 'BuyLine.buyBtn', index: 0 },
  'PurchaseSuccessfulPopup.collectBtn',
  'StampCardScreen.collectBtn',
] as const;
const scratch = (index: number) =>
  [
    ...buy,
    'RorurOrizedoPopup.buyBtn',
    `RorurOrizedoPopup.itemBtns[${index}]`,
    'RorurOrizedoPopup.collectBtn',
    2500,
  ] as const;

export default {
  'Lucky scratch': {
    /** The third purchase fills the stamp card. */
    threeTimes: {
      prepare: (player) => player.setNextOutcome('luckyScratch', 1, 10, 2),
      way: [...scratch(0), ...scratch(8), ...scratch(4)],
    },
    turnedDown: { way: [...buy, 'RorurOrizedoPopup.closeBtn', 1500] },
  },
} satisfies FeatureScenes;
