import type { FeatureScenes } from '#test/features/scenes';
import { doubleStatusPoints, loyalty, statusThresholds } from '../common/loyalty/loyalty.standin';

export default {
  'Loyalty status': {
    nextStatus: {
      way: [
        'QlmWelcomePopup.laterBtn',
        'TopPanel.buyCoinsBtn',
        { press: 'NewStoreItem.buyBtn', withText: '$1.99' },
        'PurchaseSuccessfulPopup.collectBtn',
        5000,
        'StampCardScreen.collectBtn',
        3000,
        'TopPanel.brindlexRewardsBtn',
        3000,
      ],
    },
    boostEnds: {
      prepare: (player) => doubleStatusPoints(player, 20_000),
      way: ['QlmWelcomePopup.statusBtn', 20_000],
    },
    highest: {
      prepare: (player) =>
        void Object.assign(player.state(loyalty), { points: statusThresholds.at(-1)!, isWelcomeDue: true }),
      way: ['QlmWelcomePopup.statusBtn', 3000],
    },
  },
} satisfies FeatureScenes;
