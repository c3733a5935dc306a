import { DAY } from '#core/dates';
import { artItems, assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { gamePasses, subscriptions } from '#framework/api/gamePass/GamePassApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { answers } from '#standin/answers';
import { playable } from '#standin/features';
import { IntelligencePropertiesApi } from './machines/RecommendedSlotService';

const tabs = [
  ['boostMode', 2, 'Boost', 'rocket'],
  ['videoWheel', 1, 'Video spin', 'clapper-board'],
  ['goldenRoom', 3, 'Golden room', 'crown'],
  ['vipBox', 4, 'VIP', 'speech-balloon'],
] as const;

export default [
  answers(IntelligencePropertiesApi, { getRecommendedAsync: () => [] }),
  assetPack(DynamicAssetKey.LobbySidePanel, {
    Config_Icons: configTable(
      tabs.map(([key, priorityInt, description]) => ({ key, priorityInt, description, availableLevel: 1 })),
    ),
    Art_Icons: artItems(
      Object.fromEntries(tabs.map(([key, , , picture]) => [key, `/assets/SidePanel/${picture}.png`])),
    ),
    Config_RecommendedMachines: configTable([253, 317, 349].map((machineId) => ({ machineId }))),
  }),
  playable({
    name: 'Lobby side panel',
    level: 9,
    where: 'The column at the left of the lobby',
    way: [
      'LobbySidePanel.menuBtn',
      'LobbySidePanel.cancelSubscriptionBtn',
      'GenericPopup.okBtn',
      'LobbySidePanel.menuBtn',
      'LobbySidePanel.aboutBtn',
      { see: 'AboutPopup' },
    ],
    switches: [FeatureType.LobbySidePanel],
    show(player) {
      player.state(gamePasses)['Quest'] = player.now + 7 * DAY;
      player.state(subscriptions)['Quest'] = 'ACTIVE';
    },
  }),
];
