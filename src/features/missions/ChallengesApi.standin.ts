import { DAY } from '#core/dates';
import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import {
  completedChallenges,
  infinityChallengeOf,
  missionProgress,
  moveMission,
  openInfinityMission,
} from '#framework/api/challenges/BoardGameChallengesApi.standin';
import { customChallengeOf } from '#framework/api/challenges/CustomChallengesApi.standin';
import { MissionTypeId } from '#framework/api/challenges/MissionTypeId';
import { ChallengeType, ChallengeTypeTools } from '#framework/enums/ChallengeType';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { MessageAction } from '#framework/enums/MessageAction';
import { answers, type Player, playerState } from '#standin/answers';
import { intoMachine, onSpin, playable, type Spin } from '#standin/features';
import { ChallengesApi } from './ChallengesApi';

const weekOf = ({ now }: Player) => Math.floor(now / (7 * DAY));
/** The week whose challenges the player knows of. */
const toldWeek = playerState('missionWeek', (player) => ({ week: weekOf(player) }));

/** How far a spin moves a mission of each kind. The other kinds are not offered. */
const steps: Partial<Record<MissionTypeId, (spin: Spin) => number>> = {
  [MissionTypeId.SpinXSpins]: () => 1,
  [MissionTypeId.WinSumOfXCoinsFromSpins]: ({ win }) => win,
  [MissionTypeId.GetXBigWins]: ({ winType = '' }) => Number(['BigWin', 'MegaWin', 'SuperWin'].includes(winType)),
};

export default [
  answers(ChallengesApi, {
    challengeTypeStatusAsync: (_fields, player) => {
      player.state(toldWeek);
      return {
        group_statuses: Object.entries(player.state(completedChallenges)).map(([type, completed_count]) => ({
          type_name: ChallengeTypeTools.toString(ChallengeTypeTools.fromText(type, ChallengeType.None)),
          completed_count,
        })),
      };
    },
  }),
  assetPack(DynamicAssetKey.CustomChallenge, { viewPrizes: ['Image', '/assets/Missions/treasure-chest.png'] }),
  onSpin((player, spin) => {
    const told = player.state(toldWeek);
    const week = weekOf(player);
    if (told.week !== week) player.push('Challenges.Created', { createdChallenges: [{ type: 'CUSTOM' }] });
    told.week = week;
    // Only the first open mission of a challenge counts.
    for (const read of [customChallengeOf, infinityChallengeOf]) {
      const mission = read(player).missions.find(({ achieved }) => !achieved);
      const step = mission && steps[mission.mission_type_id]?.(spin);
      if (step) moveMission(player, read, mission, step);
    }
  }),
  playable({
    name: 'Missions',
    level: 15,
    introduction: {
      of: 'bullseye',
      title: 'Missions are open!',
      text: 'Finish them one after the other: the last one brings a chest. The target near your level in any machine shows them.',
      button: 'To a machine',
      action: MessageAction.OpenMachine,
    },
    where: 'The target beside the experience in any machine. Spins move its mission; the last one brings a chest.',
    way: [
      ...intoMachine,
      'CustomChallengeIndicatorScreen.iconBtn',
      { spins: 1 },
      { see: 'MissionCompletePopup' },
      'MissionCompletePopup.okBtn',
      // The album shows the chest of the last mission first, and then comes the prize.
      { spins: 1 },
    ],
    switches: [FeatureType.Challenges, FeatureType.CollectiblesSpecialIconOnChallengeIndicator],
    show: (player) => {
      openInfinityMission(player);
      const [first, second, third] = customChallengeOf(player).missions;
      const done = missionProgress(player);
      done[first!.id] = first!.value - 1;
      done[second!.id] = second!.value;
      done[third!.id] = third!.value - 1;
    },
  }),
];
