import { expect, test } from 'vitest';
import { WalkthroughConstants } from '#app/ftue/ftueConstants';
import { FtuePathMission } from '#app/ftue/FtuePathUserStatus';
import { FtueIntroFirstPopup } from '#app/ftue/intro/introPopups';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { intoMachine, type Step } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient, featureServer } from '#test/features/featureClient';
import { showToNewPlayers } from '#test/features/walk';
import { featureModules } from '../featureModules';
import { FtuePathApi } from './FtuePathApi';
import { ftuePath } from './FtuePathApi.standin';
import { FtuePathModule } from './FtuePathModule';
import { shareOf } from './panel/FtuePathMissionControl';

testClients(
  [
    client(
      FtuePathApi,
      {
        getStatusAsync: [[], { currentMissionIndex: 0, isPathEnabled: true }],
        claimAsync: [[0, 'a'], { currentMissionIndex: 1 }],
      },
      (player) => (player.state(ftuePath).spins = 5),
    ),
  ],
  new FtuePathModule(),
);

const start = () => featureClient('First-time path', { modules: [new FtuePathModule()] });
const next = 'FtuePathWalkthroughPopup.nextBtn';
const skip = 'FtuePathWalkthroughPopup.skipBTN';
const toPanel: Step[] = [skip, ...intoMachine, 'FtueIntroFirstPopup.closeBtn', { see: 'FtuePathSidePanelControl' }];
const collect: Step[] = ['RewardsPopup.collectBtn', { stage: 'LobbyStage' }];

test('the path pays its three milestones, and the last one switches it off', async () => {
  const { walk, player, wait, shownCoins, scope } = await start();
  await walk();
  await walk([...intoMachine, { see: 'FtuePathSidePanelControl' }]);
  player.level = 2;
  const before = player.coins;
  player.spun({ machineId: 900, totalBet: 0, win: 0, isFree: true });
  await walk(collect);
  await wait(3000);
  expect({ booked: player.coins, shown: shownCoins() }).toEqual({ booked: before + 250_000, shown: before + 250_000 });
  expect(scope.resolve(IFeaturesChecker).isEnabled(FeatureType.FtuePath)).toBe(false);
  expect(scope.resolve(ITutorialController).isTutorialAvailable(WalkthroughConstants.FTUE_PATH_WALKTHROUGH)).toBe(
    false,
  );
});

test.each([
  ['Contests', 'ContestInGameScene'],
  ['Maze', 'MazeProgressionPanel'],
])('"Show" beside "%s" takes away the path, whose panel hides all others', async (name, panel) => {
  const server = featureServer();
  showToNewPlayers(server, 'First-time path');
  const { walk } = await featureClient(name, { modules: featureModules, server });
  await walk([...intoMachine, { see: panel }]);
});

test('the intro tells the prize by days, and the walkthrough waits for the milestone', async () => {
  const { walk, see, wait } = await start();
  await walk([next, next, next]);
  const { nodes } = await see(FtueIntroFirstPopup);
  expect(nodes.perDayText.text).toBe('Win up to 400K in 4 days: 100K a day!');
  await walk(['FtueIntroFirstPopup.closeBtn', 'TopPanel.leftBtn', { stage: 'LobbyStage' }]);
  await wait(3000);
  await walk(['TopPanel.optionsBtn', { see: 'SettingsPopup' }]);
});

test('a reward that could not be fetched comes with the next spin, once', async () => {
  const { walk, server, player, wait, shownCoins, takeErrors } = await start();
  await walk(toPanel);
  const before = player.coins;
  server.faults.add({ kind: 'error', path: 'claim', times: 2 });
  await walk([{ spins: 5 }, 'FtuePathFallbackPopup.okBtn']);
  await wait(1000);
  takeErrors();
  await walk([{ spins: 3 }, ...collect]);
  await wait(3000);
  expect(player.state(ftuePath).paid).toBe(1);
  expect({ booked: player.coins, shown: shownCoins() }).toEqual({ booked: before + 42_000, shown: before + 42_000 });
});

test('a milestone that was paid without an answer is told in the lobby', async () => {
  const { walk, server, player, wait, shownCoins, takeErrors } = await start();
  await walk(toPanel);
  const before = player.coins;
  server.faults.add({ kind: 'cut', path: 'claim', times: 2 });
  await walk([{ spins: 5 }, 'FtuePathFallbackPopup.okBtn', 'TopPanel.leftBtn', 'RewardsPopup.collectBtn']);
  takeErrors();
  await wait(3000);
  expect({ booked: player.coins, shown: shownCoins() }).toEqual({ booked: before + 45_000, shown: before + 45_000 });
});

test('a path that cannot be read reconnects the game only once', async () => {
  const { walk, hands, server, wait, stages, takeErrors } = await start();
  server.faults.add({ kind: 'error', path: 'ftue-path/status' });
  await walk([skip, ...intoMachine, { see: 'GenericPopup' }]);
  await hands.closeAll();
  await walk([{ stage: 'LobbyStage' }, ...intoMachine]);
  await wait(3000);
  await hands.closeAll();
  await wait(3000);
  expect(stages.currentStage.constructor.name).toBe('SlotStage');
  takeErrors();
});

test.each([
  [{ target: 10, pathProgress: 4 }, 0.4],
  [{ target: 0, pathProgress: 4 }, 0],
  [{ target: 3, pathProgress: 1, isLevelMission: true }, 0.5],
])('the bar of %o is filled to %d', (fields, share) => {
  expect(shareOf(Object.assign(new FtuePathMission(), fields))).toBe(share);
});
