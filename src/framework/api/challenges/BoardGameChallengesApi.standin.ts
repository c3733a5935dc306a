import { DAY, SECOND } from '#core/dates';
import { answers, type Player } from '#standin/answers';
import { ChallengeType, ChallengeTypeTools } from '../../enums/ChallengeType';
import { BoardGameChallengesApi } from './BoardGameChallengesApi';
import { ChallengesGroup, ChallengesGroupTools } from './ChallengesGroup';
import { MissionTypeId } from './MissionTypeId';

type MissionRow = [type: MissionTypeId, name: string, description: string, goal: number];

/** A challenge that begins anew each week, with nothing done yet. */
export function weeklyChallenge(
  { now }: Player,
  id: number,
  type: ChallengeType,
  group: ChallengesGroup,
  rows: MissionRow[],
) {
  const left = 7 * DAY - (now % (7 * DAY));
  const missions = rows.map(([mission_type_id, name, description, value], index) => ({
    id: 10 * id + index,
    rule_Id: 10 * id + index,
    mission_type_id,
    name,
    description,
    value,
    reward: { coins: 25_000 * (index + 1) },
  }));
  return {
    id,
    type: ChallengeTypeTools.toText(type),
    group: ChallengesGroupTools.toText(group),
    end_ts: now + left,
    remaining_time: Math.ceil(left / SECOND),
    reward: { coins: 500_000, collectibles_package_id: 3 },
    missions,
    missions_to_complete: missions.length,
  };
}

export default answers(BoardGameChallengesApi, {
  getAvailableChallengesAsync: (_fields, player) => ({
    name: 'Endless Road',
    description: 'Finish missions to roll the dice.',
    ...weeklyChallenge(player, 1, ChallengeType.Infinity, ChallengesGroup.XmasInfinity, [
      [MissionTypeId.SpinXSpins, 'Warm Up', 'Spin {0} times', 25],
    ]),
  }),
});
