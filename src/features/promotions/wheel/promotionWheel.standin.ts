import { artItems, assetPack } from '#framework/api/assets/AssetsApi.standin';
import { chest, coins } from '#framework/api/rewards/BundlesApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { SkuId } from '#framework/enums/SkuId';
import { WheelType } from '#framework/enums/WheelType';
import { playable } from '#standin/features';
import { prizeWheel } from '../../common/progress/wheel/WheelService.standin';

const goldies = (amount: number) => ({ skuId: SkuId.PalaceGoldies, skuData: { amount } });

export const buySpin = [
  'TopPanel.buyCoinsBtn',
  { press: 'NewStoreItem.buyBtn', withText: '$19.99' },
  'PurchaseSuccessfulPopup.collectBtn',
  'StampCardScreen.collectBtn',
  'PromotionWheel.spinBtn',
  'PromotionWheel.collectBtn',
] as const;

export default [
  prizeWheel(WheelType.PromoWheel, [
    coins(1_000_000),
    goldies(10),
    coins(250_000),
    chest(3),
    coins(500_000),
    { skuId: SkuId.XpMultiplier, skuData: { multiplier: 2, durationInMins: 30 } },
    coins(100_000),
    goldies(25),
  ]),
  assetPack(DynamicAssetKey.RewardsCommon, {
    Art_PromotionWheel_0: artItems({
      title: 'WINNERS WHEEL',
      text: 'This purchase grants a spin on Winners Wheel',
      benefitIconUrl: '/assets/PromotionWheel/ferris-wheel.png',
    }),
  }),
  playable({
    name: 'Promotion wheel',
    level: 20,
    where: 'It follows the purchase of the package for $19.99 in the coin store',
    way: buySpin,
    needs: ['Coin store'],
    switches: [],
  }),
];
