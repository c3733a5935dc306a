import { expect, test, vi } from 'vitest';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { DAY, HOUR } from '#core/dates';
import { GameServicesModule } from '#framework/api/GameServicesModule';
import { VurevidApi } from '#framework/api/teamRace/VurevidApi';
import { VurevidPlaceRangeReward } from '#framework/api/teamRace/vurevidMilestones';
import {
  VurevidCycleDto,
  VurevidTeamDto,
  VurevidUserCycleResponse,
  VurevidUserCycleStatus,
} from '#framework/api/teamRace/vurevidRecords';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { legionState } from '../vurevid.standin';
import { VurevidModule } from '../VurevidModule';
import { RaceRewardBundleResolver } from './RaceRewardBundleResolver';
import { VurevidCycleDataProvider } from './VurevidCycleDataProvider';
import { IVurevidDataService } from './VurevidDataService';
import {
  ShowVurevidScoreUpdatedEvent,
  VurevidCurrentUserScoreChangedEvent,
  VurevidRunUpdatedEvent,
} from './vurevidMessages';
import { VurevidMilestoneState, VurevidMissionEndsType } from './vurevidTypes';

const { Participating } = VurevidUserCycleStatus;
/** The second run, a race, is on. */
const since = Date.now() - DAY - HOUR;
testClients(
  [
    client(
      VurevidApi,
      {
        getCycleInfoAsync: [[], { userStatus: Participating, cycleInfo: { cycleType: 'Race', runs: [{}, {}, {}] } }],
        joinCycleAsync: [[String(since)], { userStatus: Participating }],
        getBoardAsync: [[], { name: 'Sea Wolves', members: [{ place: 1 }, {}, {}, {}, {}, {}, {}, {}, {}, {}] }],
        getMilestonesAsync: [[], undefined],
        getRaceAsync: [[], { rewardThreshold: 20, userInfo: { name: 'Sea Wolves' } }],
      },
      (player, server) => {
        server.features.show(player, server.features.find('Race of teams')!);
        Object.assign(player.state(legionState), { since, run: 1 });
      },
    ),
  ],
  new GameServicesModule(),
);

const range = (placeFrom: number, placeTo: number, bundleId: number) =>
  Object.assign(new VurevidPlaceRangeReward(), { placeFrom, placeTo, bundleId });

test('the place in the team chooses the reward', () => {
  const resolver = new RaceRewardBundleResolver();
  const milestone = { milestoneRewards: [range(1, 3, 7), range(4, 10, 8)] };
  const places = [0, 3, 4, 11].map((place) => resolver.getUserBundleId(milestone, { place }));
  expect(places).toEqual([8, 7, 8, 0]);

  const byRank = new Map([['2', [5, 6]]]);
  const reward = (rank: number, place: number, score: number) =>
    resolver.getUserRaceBundleId(byRank, 20, rank, { place, score });
  expect([reward(2, 2, 20), reward(2, 2, 19), reward(2, 3, 20), reward(2, 0, 20), reward(1, 1, 20)]).toEqual([
    6, 0, 0, 0, 0,
  ]);
});

/** The player has joined, and the team lacks one point to its first milestone. */
async function start() {
  const client = await featureClient('Team race', { modules: [new VurevidModule()] });
  const { scope, play, wait } = client;
  const data = scope.resolve(IVurevidDataService);
  await wait(1000);
  const heard: string[] = [];
  const hear = (name: string) => (event: object) => {
    const { winAmount } = (event as Partial<VurevidCurrentUserScoreChangedEvent>).scoreUpdateInfo ?? {};
    heard.push(winAmount === undefined ? name : `${name} ${winAmount}`);
  };
  const handle = handles(
    heard,
    on(VurevidCurrentUserScoreChangedEvent, hear('first')),
    on(ShowVurevidScoreUpdatedEvent, hear('again')),
    on(VurevidRunUpdatedEvent, hear('run')),
  );
  scope.resolve(IEventAggregator).addListener({ handle }, true);
  const states = async () =>
    (await play(data.getUserMilestonesAsync())).value.map(({ state }) => VurevidMilestoneState[state]);
  return { ...client, data, heard, states };
}

test('a spin carries the team to a milestone, whose reward waits until it is collected', async () => {
  const { walk, wait, states, data, scope, play } = await start();
  expect(await states()).toEqual(['Target', 'NotActive', 'NotActive', 'NotActive']);
  await walk([{ spins: 1 }]);
  await wait(1000);
  expect(await states()).toEqual(['Reached', 'Target', 'NotActive', 'NotActive']);
  const [reached] = (await play(data.getMilestonesForRunToCollectAsync())).value;
  await play(scope.resolve(IBonusService).collectBonusWithFullRewardsAsync(reached!.bonusId));
  expect(await states()).toEqual(['Collected', 'Target', 'NotActive', 'NotActive']);
});

test('gains add up until they were shown, and boards that come again bring none', async () => {
  const { walk, wait, heard, data, player } = await start();
  await walk([{ spins: 1 }]);
  await wait(500);
  const gain = data.scoreUpdateInfo!.winAmount;
  await walk([{ spins: 1 }]);
  await wait(500);
  expect(heard.splice(0)).toEqual([`first ${gain}`, `again ${2 * gain}`]);
  const { totalScore, legionUsers } = data.boardInfo!;
  const members = legionUsers.map(({ id, score }) => ({ userId: Number(id), score: Math.max(0, score - gain) }));
  player.push(VurevidTeamDto.KEY, {
    runId: data.activeRun!.id,
    totalScore: totalScore - gain,
    members,
    messageType: 1,
  });
  await wait(500);
  expect({ heard, total: data.boardInfo!.totalScore }).toEqual({ heard: [], total: totalScore });
});

test('a run that has ended gives way to the next one, and tells who fell short', async () => {
  const { wait, heard, data, player, walk } = await start();
  const before = data.activeRun!.id;
  player.advanceClock(DAY);
  await walk([{ spins: 1 }]);
  await wait(2000);
  const { missionEndsType, runId, targetScore } = data.tryGetMissionOfflineEndsState()!;
  expect({ runId, type: VurevidMissionEndsType[missionEndsType], targetScore }).toEqual({
    runId: before,
    type: 'Legion',
    targetScore: 1000,
  });
  expect(heard).toContain('run');
  expect(data.activeRun!.id).not.toBe(before);
  expect(data.currentUser!.score).toBeLessThan(20);
});

test('the gains of a run that has ended are not told with those of the next one', async () => {
  const { wait, data, player, walk } = await start();
  await walk([{ spins: 1 }]);
  await wait(500);
  player.advanceClock(DAY);
  await walk([{ spins: 1 }]);
  await wait(2000);
  const { score } = data.currentUser!;
  await walk([{ spins: 1 }]);
  await wait(500);
  expect(data.scoreUpdateInfo!.winAmount).toBe(data.currentUser!.score - score);
});

test('the last cycle stays stored while none is on', async () => {
  const { scope, play } = await start();
  const cycle = scope.resolve(VurevidCycleDataProvider);
  const stored = () =>
    scope.resolve(IUserSettingProvider).get(VurevidCycleDto, CloudUserSettings.Vurevid2LastCycleData);
  vi.spyOn(scope.resolve(VurevidApi), 'getCycleInfoAsync').mockResolvedValueOnce(new VurevidUserCycleResponse());
  await play(cycle.updateCycleFromServerAsync());
  expect({ isOn: cycle.isInitialized, runs: stored()?.runs?.length }).toEqual({ isOn: false, runs: 3 });
});
