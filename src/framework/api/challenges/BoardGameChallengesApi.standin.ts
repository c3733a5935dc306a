import { DAY, SECOND } from '#core/dates';
import { answers, type Player, playerState } from '#standin/answers';
import { periodState } from '#standin/Player';
import { ChallengeType, ChallengeTypeTools } from '../../enums/ChallengeType';
import { SkuId } from '../../enums/SkuId';
import { coins, grantReward } from '../rewards/BundlesApi.standin';
import { BoardGameChallengesApi } from './BoardGameChallengesApi';
import { ChallengesGroup, ChallengesGroupTools } from './ChallengesGroup';
import { MissionTypeId } from './MissionTypeId';

type MissionRow = [type: MissionTypeId, name: string, description: string, goal: number];
const week = 7 * DAY;

type Done = Record<number, number>;
/** What the player has done this week for each mission, by its id. */
export const missionProgress = periodState('missionProgress', week, (): Done => ({}));
/** The board's missions stay open until they are done. */
const boardMissionProgress = playerState('boardMissionProgress', (): Done => ({}));
const doneFor = (player: Player, type: string) =>
  type === ChallengeTypeTools.toText(ChallengeType.Infinity)
    ? player.state(boardMissionProgress)
    : missionProgress(player);

/** A challenge that begins anew each week. */
export function weeklyChallenge(
  player: Player,
  id: number,
  type: ChallengeType,
  group: ChallengesGroup,
  rows: MissionRow[],
) {
  const left = week - (player.now % week);
  const done = doneFor(player, ChallengeTypeTools.toText(type));
  const missions = rows.map(([mission_type_id, name, description, value], index) => {
    const missionId = 10 * id + index;
    const progress = Math.min(value, done[missionId] ?? 0);
    return {
      id: missionId,
      rule_Id: 9000 + missionId,
      mission_type_id,
      name,
      description,
      value,
      progress,
      achieved: progress === value,
      reward: { coins: 25_000 * (index + 1) },
    };
  });
  return {
    id,
    type: ChallengeTypeTools.toText(type),
    group: ChallengesGroupTools.toText(group),
    end_ts: player.now + left,
    remaining_time: Math.ceil(left / SECOND),
    reward: { coins: 500_000, collectibles_package_id: 3 } as { coins: number; collectibles_package_id?: number },
    missions,
    completed_missions: missions.filter(({ achieved }) => achieved).length,
    missions_to_complete: missions.length,
  };
}

type WeeklyChallenge = ReturnType<typeof weeklyChallenge>;

/** How many challenges of each type the player has completed. */
export const completedChallenges = playerState('completedChallenges', (): Record<string, number> => ({}));

/** Moves a mission, and pays it when it is done. The challenge is paid with its last mission. */
export function moveMission(
  player: Player,
  read: (player: Player) => WeeklyChallenge,
  mission: WeeklyChallenge['missions'][number],
  step: number,
) {
  const progress = Math.min(mission.value, mission.progress + step);
  doneFor(player, read(player).type)[mission.id] = progress;
  player.push('RuleEngine.GoalProgressed', { ruleId: mission.rule_Id, userState: { amount: progress } });
  if (progress < mission.value) return;
  grantReward(player, coins(mission.reward.coins));
  const { id: challengeId, completed_missions: completedMissions, missions_to_complete, reward, type } = read(player);
  const { id: missionId, mission_type_id: missionsTypeId } = mission;
  player.push('Challenges.MissionCompleted', { challengeId, missionId, completedMissions, missionsTypeId });
  if (completedMissions < missions_to_complete) return;
  const counts = player.state(completedChallenges);
  counts[type] = (counts[type] ?? 0) + 1;
  const packageId = reward.collectibles_package_id;
  const chest = packageId ? [{ skuId: SkuId.Collectibles, skuData: { packageId } }] : [];
  const rewards = [coins(reward.coins), ...chest].map((unit) => grantReward(player, unit));
  player.push('Challenges.Completed', { challengeId, completedMissions, rewards });
}

const { SpinXSpins, WinSumOfXCoinsFromSpins, GetXBigWins } = MissionTypeId;
/** What the board asks for, in turn. The last ones are the large missions. */
const boardMissions: MissionRow[] = [
  [SpinXSpins, 'Warm Up', 'Spin {0} times', 30],
  [WinSumOfXCoinsFromSpins, 'Small Fortune', 'Win {0} coins', 100_000],
  [SpinXSpins, 'Steady Hand', 'Spin {0} times', 50],
  [GetXBigWins, 'Think Big', 'Get {0} big wins', 2],
];
const largeMissions: MissionRow[] = [
  [SpinXSpins, 'Marathon', 'Spin {0} times', 100],
  [WinSumOfXCoinsFromSpins, 'Treasury', 'Win {0} coins', 500_000],
];
const openedMissions = playerState('boardMissions', () => ({ count: 0, isLarge: false }));

/** The board's mission, also after the player has finished it. There is none before the first. */
export function infinityChallengeOf(player: Player) {
  const { count, isLarge } = player.state(openedMissions);
  const rows = isLarge ? largeMissions : boardMissions;
  const row = rows.slice((count - 1) % rows.length).slice(0, count && 1);
  const challenge = weeklyChallenge(player, 1000 + count, ChallengeType.Infinity, ChallengesGroup.XmasInfinity, row);
  const image_url = `/assets/Missions/${isLarge ? 'trophy' : 'bullseye'}.png`;
  return {
    name: 'Endless Road',
    description: 'Finish the mission to move on.',
    ...challenge,
    // The toaster that names the coins of a mission would stand below the board, where the player skips it.
    missions: challenge.missions.map((mission) => ({ ...mission, image_url, reward: { coins: 0 } })),
    reward: { coins: isLarge ? 225_000 : 75_000 },
  };
}
/** The mission that keeps the player from moving on. */
export const openInfinityMissionOf = (player: Player) =>
  infinityChallengeOf(player).missions.find(({ achieved }) => !achieved);

export function openInfinityMission(player: Player, isLarge = false) {
  const state = player.state(openedMissions);
  state.count++;
  state.isLarge = isLarge;
  return openInfinityMissionOf(player)!;
}

/** For the "Show" of a board: the player may move on. It pays nothing. */
export function endInfinityMission(player: Player) {
  const mission = openInfinityMissionOf(player);
  if (mission) player.state(boardMissionProgress)[mission.id] = mission.value;
}

export default answers(BoardGameChallengesApi, {
  getAvailableChallengesAsync: (_fields, player) =>
    openInfinityMissionOf(player) ? infinityChallengeOf(player) : undefined,
});
