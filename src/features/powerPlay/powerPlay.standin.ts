import { artItems, assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { machineChanges } from '#framework/api/lobby/LobbyServiceApi.standin';
import { putWidgetFirst } from '#framework/api/sidebar/SidebarWidgetsApi.standin';
import { MachineFeatureStatus } from '#framework/api/slots/PowerPlayApi';
import { packageOf, powerPlayPackages, spinsRewardsOf } from '#framework/api/slots/PowerPlayApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { SkuId } from '#framework/enums/SkuId';
import { keeps, playable } from '#standin/features';
import type { Player } from '#standin/Player';
import { paymentPage } from '../common/payments/pages/PaymentPageApi.standin';

/** No member of the enumeration: the client knows by a table that these are spins of power play. */
const powerSpins = 901 as SkuId;
const goods = { machineId: 355, spinAmount: 20, betAmount: 20_000 };

/** A second package joins the first. */
function book(player: Player, skuData: object) {
  const { machineId, spinAmount, betAmount } = { ...goods, ...skuData };
  const own = packageOf(player, machineId);
  if (own) {
    own.spinsLeft += spinAmount;
  } else {
    player.state(powerPlayPackages).push({
      machineId,
      bet: betAmount,
      status: MachineFeatureStatus.New,
      spinsLeft: spinAmount,
      liquid: 0,
    });
  }
  player.push('PowerPlay.SpinsUpdated', { machineId, powerPlaySpinsRewards: spinsRewardsOf(player) });
  return spinAmount;
}

export default [
  assetPack(DynamicAssetKey.Rewards_GroupedSku, {
    Config_SkuGroupAssignments: configTable([{ skuId: powerSpins, group: 'PowerPlaySpins' }]),
  }),
  assetPack(DynamicAssetKey.PowerPlay, { Art_PowerPlay: artItems({ icon: '/assets/PowerPlay/high-voltage.png' }) }),
  paymentPage({ sells: PaymentType.PowerPlay }, [[1.99, { skuId: powerSpins, skuData: goods as object }]]),
  keeps(powerSpins, book),
  playable({
    name: 'Power play',
    level: 20,
    where: 'The machine Gecko Grove: its page opens by itself once, and from the lightning beside the reels.',
    way: [
      { press: 'LobbySlotIconBase.iconBtn', withText: 'Gecko Grove' },
      { stage: 'SlotStage' },
      'PowerPlayPage.closeBtn',
      'PowerPlayWidget.widgetBtn',
      'PowerPlayPage.buyBtn',
      { see: 'PowerPlaySpinButton' },
      'SlotFooterView.spinButton',
    ],
    switches: [FeatureType.PowerPlay],
    show: (player) => {
      player.state(machineChanges)[goods.machineId] = { index: -2 };
      putWidgetFirst(player, SidebarWidgetType.PowerPlay);
    },
  }),
];
