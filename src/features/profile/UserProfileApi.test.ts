import { expect, test } from 'vitest';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ChallengeType } from '#framework/enums/ChallengeType';
import { client, testClients } from '#test/clientRows';
import { serverClient } from '#test/serverClient';
import { UserProfileApi } from './UserProfileApi';
import { legacyPoints } from './UserProfileApi.standin';

class ApiModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(UserProfileApi);
  }
}

testClients(
  [
    client(UserProfileApi, {
      getProfileAsync: [[], { userName: expect.stringMatching(/^Guest/), emailConfirmed: false }],
      saveProfileAsync: [[{ userName: 'Ann', avatarId: 2, email: 'ann@example.com' }], { emailConfirmed: true }],
      getStatisticsAsync: [[], { highlights: [] }],
      getLegacyMedalsAsync: [[], { count: 0, legacyPointsRequired: 100 }],
      getBadgesAsync: [
        [3],
        { badges: expect.arrayContaining([expect.objectContaining({ id: 5, type: ChallengeType.Custom })]) },
      ],
      getBadgesSummaryAsync: [[3], { summaries: [{ challenge_type: ChallengeType.Infinity, count: 5 }, { count: 1 }] }],
    }),
  ],
  new ApiModule(),
);

test('medals that are earned together are told with all their coins', async () => {
  const { scope, player } = serverClient(new ApiModule());
  const before = player.coins;
  player.state(legacyPoints).points = 250;
  const { rewards } = await scope.resolve(UserProfileApi).getLegacyMedalsAsync();
  expect({ told: rewards, paid: player.coins - before }).toEqual({ told: 80_000, paid: 80_000 });
});
