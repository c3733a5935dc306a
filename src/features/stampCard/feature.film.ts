import { SECOND } from '#core/dates';
import { stampPromotion } from '#framework/api/stampCard/StampCardApi.standin';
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
  /** The classic page counts down the time in which stamps are worth twice as much. */
  'Buy coins': {
    stampsTimeOver: {
      prepare: (player) => {
        player.state(stampPromotion).endsAt = player.now + 15 * SECOND;
      },
      way: ['TopPanel.buyCoinsBtn', 15_000],
    },
  },
} satisfies FeatureScenes;
