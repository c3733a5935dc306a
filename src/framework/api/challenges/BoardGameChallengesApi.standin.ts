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

/** What the player has done this week for each mission, by its id. */
export const missionProgress = periodState('missionProgress', week, (): Record<number, number> => ({}));

/** A challenge that begins anew each week. */
export function weeklyChallenge(
  player: Player,
  id: number,
  type: ChallengeType,
  group: ChallengesGroup,
  rows: MissionRow[],
) {
  const left = week - (player.now % week);
  const done = missionProgress(player);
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
    reward: { coins: 500_000, collectibles_package_id: 3 },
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
  missionProgress(player)[mission.id] = progress;
  player.push('RuleEngine.GoalProgressed', { ruleId: mission.rule_Id, userState: { amount: progress } });
  if (progress < mission.value) return;
  grantReward(player, coins(mission.reward.coins));
  const { id: challengeId, completed_missions: completedMissions, missions_to_complete, reward, type } = read(player);
  const { id: missionId, mission_type_id: missionsTypeId } = mission;
  player.push('Challenges.MissionCompleted', { challengeId, missionId, completedMissions, missionsTypeId });
  if (completedMissions < missions_to_complete) return;
  const counts = player.state(completedChallenges);
  counts[type] = (counts[type] ?? 0) + 1;
  const chest = { skuId: SkuId.Collectibles, skuData: { packageId: reward.collectibles_package_id } };
  const rewards = [coins(reward.coins), chest].map((unit) => grantReward(player, unit));
  player.push('Challenges.Completed', { challengeId, completedMissions, rewards });
}

export const infinityChallengeOf = (player: Player) => ({
  name: 'Endless Road',
  description: 'Finish missions to roll the dice.',
  ...weeklyChallenge(player, 1, ChallengeType.Infinity, ChallengesGroup.XmasInfinity, [
    [MissionTypeId.SpinXSpins, 'Warm Up', 'Spin {0} times', 200],
  ]),
  reward: { coins: 100_000, collectibles_package_id: 1 },
});

export default answers(BoardGameChallengesApi, {
  getAvailableChallengesAsync: (_fields, player) => infinityChallengeOf(player),
});
