import { answers, type Player } from '#standin/answers';
import { ChallengeType } from '../../enums/ChallengeType';
import { weeklyChallenge } from './BoardGameChallengesApi.standin';
import { ChallengesGroup } from './ChallengesGroup';
import { CustomChallengesApi } from './CustomChallengesApi';
import { MissionTypeId } from './MissionTypeId';

export const customChallengeOf = (player: Player) => ({
  name: 'Thunder Chase',
  description: 'Three missions, one chest.',
  linked_to_machine_id: 105,
  ...weeklyChallenge(player, 2, ChallengeType.Custom, ChallengesGroup.Custom, [
    [MissionTypeId.SpinXSpins, 'First Drops', 'Spin {0} times', 80],
    [MissionTypeId.WinSumOfXCoinsFromSpins, 'Downpour', 'Win {0} coins', 250_000],
    [MissionTypeId.SpinXSpins, 'Last Clouds', 'Spin {0} times', 120],
  ]),
});

export default answers(CustomChallengesApi, {
  getAvailableChallengesAsync: (_fields, player) => customChallengeOf(player),
});
