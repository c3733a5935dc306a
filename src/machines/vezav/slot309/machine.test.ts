import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';
import * as kit from '../../kit';
import { LinesAverageBetDataProvider, SuperFreeSpinsCounterObjectProvider } from './freeSpins';
import { Slot309ReelWildsDataProvider } from './walkingWilds';

testMachine(309);

test('the reels stop on the dynamic icons, also after a reload', async () => {
  const client = await machineClient(309);
  await client.open();
  const viewReels = losingRows(client.rules);
  const features = [{ triggerType: 'DYNAMIC_ICON', values: [2, 7, 12].map((position) => ({ id: 2, position })) }];
  const shown = () => [0, 1, 2].map((line) => client.slot().gameEnvironment.reelEngine.getStopedIconIndex(2, line));
  await client.playSpins([{ viewReels, features }]);
  expect(shown()).toEqual([2, 2, 2]);
  await client.open();
  expect(shown()).toEqual([2, 2, 2]);
  client.expectInOrder();
});

test('only wilds that cover their reel walk', () => {
  const viewReels = [
    [2, 2, 2],
    [2, 3, 4],
    [3, 2, 2],
  ];
  const responses = stub(kit.IResponseProvider, { current: Object.assign(new kit.SpinResponse(), { viewReels }) });
  expect(construct(Slot309ReelWildsDataProvider, [[2]], responses).getData()).toEqual([new kit.IconIndex(0, 0, 2)]);
});

test('an average bet of 2.5 on 20 lines is one of 50', () => {
  const current = Object.assign(new kit.SpinResponse(), { averageBet: 2.5, linesCount: 20 });
  const responses = stub(kit.IResponseProvider, { current });
  expect(construct(LinesAverageBetDataProvider, [], responses).getAverageBet()).toBe(50);
});

test('super free spins show the average of the total bets, by which they are paid', async () => {
  const client = await machineClient(309);
  await client.open();
  const { betManager, footer } = client.slot().gameEnvironment;
  const shownBet = () => footer.slotFooter!.nodes.totalBetText.text;
  await client.playSpins(1);
  betManager.setClosestBet(50, true);
  client.player.setNextOutcome('slotRule', client.rules.rules.find(({ name }) => name.startsWith('progress'))!.name);
  await client.spin();
  await client.playUntil(() => client.seat.last!.currentFreeSpins > 0, 'the free spins did not begin');
  expect(shownBet()).toBe('600');
  await client.rest();
  expect(shownBet()).toBe('1,000');
});

test.each([
  { freeSpinModeId: -1, counter: 'default_fs_count' },
  { freeSpinModeId: 0, counter: 'fs_count' },
])('free spins of mode $freeSpinModeId are counted by $counter', async ({ freeSpinModeId, counter }) => {
  const client = await machineClient(309);
  await client.open();
  client.load((game) => [{ ...scatterWin(game, 2), freeSpinModeId }, {}, {}]);
  await client.spin();
  await client.playUntil(() => client.answers() === 2, 'the free spins did not begin');
  expect(client.slot().scope.resolve(SuperFreeSpinsCounterObjectProvider).getCounterObject().id).toBe(counter);
  await client.rest();
  expect(client.seen('node fs_count', 'node default_fs_count')[0]).toBe(`node ${counter} show`);
  client.expectInOrder();
});

test('a wild that has walked in the last free spin lies over no reel of the next spin, also after a reload', async () => {
  const client = await machineClient(309);
  await client.open();
  const wildReel = (game: typeof client.rules) => losingRows(game).map((row) => row.with(1, 2));
  const end = client.load((game) => [{ ...scatterWin(game, 1), freeSpinModeId: -1 }, { viewReels: wildReel(game) }]);
  await client.spin();
  await client.playUntil(() => client.answers() === end, 'the free spin did not come');
  await client.open();
  await client.spin();
  const holder = kit.requiredNode(client.slot().gameEnvironment.slotScene, ContainerNode, 'wild_holder');
  expect(kit.requiredNode(holder, ControlNode, 'icon_1').isInState('wild_static')).toBe(false);
});
