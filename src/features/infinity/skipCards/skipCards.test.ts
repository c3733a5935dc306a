import { expect, test } from 'vitest';
import { openInfinityMission } from '#framework/api/challenges/BoardGameChallengesApi.standin';
import { skipCards } from '#framework/api/challenges/SkipCardApi.standin';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { ChallengesModule } from '../../missions/ChallengesModule';
import { InfinityMissionsModule } from '../InfinityMissionsModule';
import { SkipMissionApi } from './SkipMissionApi';

const modules = [new ChallengesModule(), new InfinityMissionsModule()];
const toSkip = [
  ...intoMachine,
  'CustomChallengeIndicatorScreen.iconBtn',
  'CustomChallengeIndicatorScreen.skipBtn',
] as const;

testClients([
  client(
    SkipMissionApi,
    { useSkipMissionCard: [['BorinBoardGame', 10010, 'guid'], undefined] },
    (player) => void openInfinityMission(player),
  ),
]);

test('a player without cards buys them, and one of them finishes the mission', async () => {
  const { walk, player, wait, shownCoins } = await featureClient('Skip cards', { modules });
  const before = player.coins;
  await walk();
  await walk(['RewardsPopup.collectBtn']);
  await wait(8000); // until the toaster of the mission has gone
  expect({ cards: player.state(skipCards).boughtCardCount, booked: player.coins, shown: shownCoins() }).toEqual({
    cards: 0,
    booked: before + 75_000,
    shown: before + 75_000,
  });
});

test('a skip whose answer was cut off spends one card, and pays once', async () => {
  const { walk, player, server, wait, shownCoins, takeErrors } = await featureClient('Missions', { modules });
  const before = player.coins;
  server.faults.add({ kind: 'cut', path: 'use-skip-mission-card', times: 1 });
  await walk([...toSkip, 'GenericPopup.okBtn', 'RewardsPopup.collectBtn']);
  await wait(8000);
  takeErrors();
  expect({ cards: player.state(skipCards).rewardedCardCount, booked: player.coins, shown: shownCoins() }).toEqual({
    cards: 1,
    booked: before + 75_000,
    shown: before + 75_000,
  });
});
