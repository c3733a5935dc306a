import { artItems, assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { grantReward, unitsOfBundle } from '#framework/api/rewards/BundlesApi.standin';
import { comeNearMilestone, milestoneAt, userStateOf } from '#framework/api/seasonMap/DozaZovavApi.standin';
import { DozaZovavUserStateResponse } from '#framework/api/seasonMap/seasonMapRecords';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { offerTutorial, repeatTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { intoMachine, onLevelUp, playable } from '#standin/features';
import type { Player } from '#standin/Player';
import { DozaZovavLevelUpEvent } from './data/dozaZovavMessages';

const picture = (name: string) => `/assets/DozaZovav/${name}.png`;

/** Pays what lies at the level, and tells of both. The spin's answer brings the coins. */
function reach(player: Player, level: number) {
  const state = userStateOf(player);
  const milestone = milestoneAt(player, level);
  if (milestone) {
    player.once(`${state.laneId} ${state.mapInfo.startPosition} ${level}`, () => {
      for (const unit of unitsOfBundle(player, milestone.bundleId)) grantReward(player, unit);
      return {};
    });
  }
  player.push(DozaZovavUserStateResponse.KEY, state);
  player.push(DozaZovavLevelUpEvent.KEY, { laneId: state.laneId, userLevel: level });
}

export default [
  onLevelUp(reach),
  assetPack(DynamicAssetKey.DozaZovavCommon, {
    Config_Settings: configTable([{ mapMilestonesGroupSize: 5 }]),
    Art_Map: artItems({
      BACKGROUND_1: picture('map-sky'),
      TITLE: picture('sailboat'),
      WALKTHROUGH_1: picture('compass'),
      WALKTHROUGH_2: picture('sailboat'),
      WALKTHROUGH_3: picture('wrapped-gift'),
      WALKTHROUGH_4: picture('hourglass-done'),
    }),
  }),
  playable({
    name: 'Season map',
    where:
      'The ship in the dock of the lobby. Each level brings it further, and a press on the level bar tells how far.',
    way: [
      'DozaZovavLobbyButton.mapBtn',
      { see: 'DozaZovavMap' },
      'DozaZovavMapWalkthrough.nextBtn',
      'DozaZovavMapWalkthrough.nextBtn',
      'DozaZovavMapWalkthrough.nextBtn',
      'DozaZovavMapWalkthrough.nextBtn',
      'DozaZovavLobbyButton.mapBtn',
      { press: 'DozaZovavMapMilestone.tooltipBtn', index: 1 },
      'DozaZovavMap.infoBtn',
      'DozaZovavTutorial.closeBtn',
      'DozaZovavMap.closeBtn',
      ...intoMachine,
      { spins: 1 },
    ],
    switches: [FeatureType.DozaZovav],
    isOff: true,
    show: (player) => {
      comeNearMilestone(player);
      repeatTutorial(player, 'DozaZovavMap');
      offerTutorial(player, 'DozaZovavMap', [0, 0, 0, 0]);
    },
  }),
];
