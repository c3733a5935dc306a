import { expect, test } from 'vitest';
import { ChallengeMission } from '#framework/api/challenges/Challenge';
import { type ChallengeRecord, ChallengeMissionViewModel } from './ChallengeMissionViewModel';

test('a mission tells its goal and progress, and a challenge without a reward has no prize', () => {
  const mission = Object.assign(new ChallengeMission(), { value: 1500, progress: 20, description: 'Win {0} times' });
  const { description, progress, coinsPrize } = new ChallengeMissionViewModel({} as ChallengeRecord, mission);
  expect({ description, progress, coinsPrize }).toEqual({
    description: 'Win 1,500 times',
    progress: '20/1500',
    coinsPrize: 0,
  });
});
