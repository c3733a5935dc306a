import { beginRush, rushName, rushRewardOf } from '#framework/api/levelRush/LevelRushApi.standin';
import { grantReward } from '#framework/api/rewards/BundlesApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { intoMachine, onLevelUp, playable } from '#standin/features';

export default [
  // Each level on the way pays once, and the spin's answer brings the coins.
  onLevelUp((player, level) => {
    for (const unit of rushRewardOf(player, level)) grantReward(player, unit);
  }),
  playable({
    name: rushName,
    where:
      'The level bar at the upper left, for some hours. Each level on the way pays, and the XP button makes it faster.',
    way: [
      { see: 'LevelRushXpButtonBar' },
      'LevelRushXpButtonBar.doubleXPBtn',
      { press: 'LevelRushPaymentPage.buyBtns', index: 0 },
      'PurchaseSuccessfulPopup.collectBtn',
      { spins: 1 },
      ...intoMachine,
    ],
    switches: [FeatureType.LevelRushXpMultiplierPaymentPage],
    isOff: true,
    show: beginRush,
  }),
];
