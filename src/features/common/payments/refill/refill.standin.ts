import { FeatureType } from '#framework/enums/FeatureType';
import { playable } from '#standin/features';

export default [
  playable({
    name: 'Quick refill',
    where: 'The "+" at the balance in the top panel buys a package of coins without a page.',
    way: ['TopPanel.balanceRefillBtn', 'PurchaseSuccessfulPopup.collectBtn'],
    switches: [FeatureType.BalanceRefill],
  }),
];
