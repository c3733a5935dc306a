import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { SkuId } from '#framework/enums/SkuId';
import { WheelType } from '#framework/enums/WheelType';
import { playable } from '#standin/features';
import { CraftPointsType } from '../../common/crafting/craftPoints';
import { setCraftPoints } from '../../common/crafting/CraftPointsApi.standin';
import { prizeWheel } from '../../common/progress/wheel/WheelService.standin';
import { showPalace } from '../palace.standin';
import { palaceBooster } from '../stars/goldiesPage.standin';

const stars = (amount: number) => ({ skuId: SkuId.PalaceGoldies, skuData: { amount } });

export default [
  prizeWheel(WheelType.Palace, [
    [coins(2_000_000), 'Regular'],
    stars(5),
    coins(200_000),
    palaceBooster(SkuId.DoubleGoldies, 30),
    coins(400_000),
    stars(10),
    coins(300_000),
    palaceBooster(SkuId.DoubleLeavesBonus, 30),
  ]),
  playable({
    name: 'Palace wheel',
    level: 13,
    where: 'Each item of the palace brings leaves. Their full bar, at the top of the palace, opens a wheel.',
    way: [
      'PalaceTabButton.tabBtn',
      'PalaceBuildButton.buildBtn',
      { press: 'PalaceUpgradeItemView.starBtn', index: 0 },
      'PalaceWheel.spinBtn',
      'PalaceMainScene.closeBtn',
    ],
    needs: ['Palace'],
    switches: [],
    show: (player) => {
      showPalace(player, { built: [], stars: 10 });
      setCraftPoints(player, CraftPointsType.Palace, 95);
    },
  }),
];
