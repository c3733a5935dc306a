import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { construct, stub } from '#core/di/testing';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';
import * as kit from '../../kit';
import { ISlot278RespinCounterPanel, RespinPanelCounterTracker, RespinPanelShowWorker } from './reSpins';

testMachine(278);

function panelWith(totalReSpins: number, reSpinCount = 0) {
  const shown: string[] = [];
  const services = [
    stub(ISlot278RespinCounterPanel, {
      updateCounter: (count) => shown.push(`${count}`),
      updateMaxCount: (count) => shown.push(`of ${count}`),
      updateWithoutAnimation: (count) => shown.push(`now ${count}`),
      show() {},
    }),
    stub(kit.IResponseProvider, {
      current: Object.assign(new kit.SpinResponse(), { totalReSpins, reSpinCount }),
    }),
  ] as const;
  return { shown, services };
}

test.each([
  [3, ['1', 'of 3']],
  [1, ['3', 'of 3']],
])('with %i of three re-spins left the panel tells the next one', async (left, expected) => {
  const { shown, services } = panelWith(3, left);
  await construct(RespinPanelShowWorker, [], ...services).doWorkAsync();
  expect(shown).toEqual(expected);
});

test('re-spins that are added count up one by one, and then stand at the total', () => {
  const { shown, services } = panelWith(5);
  const tracker = construct(RespinPanelCounterTracker, [], ...services);
  tracker.start(2);
  tracker.update();
  tracker.update();
  tracker.actualize();
  expect(shown).toEqual(['of 4', 'of 5', 'now 5']);
});

test('re-spins tell their jackpots and their win once, when they are over', async () => {
  const client = await machineClient(278);
  await client.open();
  const held = { stickyIndexes: [0, 1, 2], viewReels: losingRows(client.rules).with(0, [38, 39, 34, 15, 15]) };
  await client.playSpins([
    { ...held, reSpinCount: 1, totalReSpins: 1 },
    { ...held, totalReSpins: 1, winAmount: 1080 },
  ]);
  expect(client.seen('popup', 'win').slice(-4)).toEqual([
    'popup ReSpinsStartPopupView',
    'popup QueuedJackpotPopup',
    'popup ReSpinsEndPopupView',
    'win 1080',
  ]);
  client.expectInOrder();
});

test('a wild flies to the cell that is open for it, and pays there', async () => {
  const client = await machineClient(278);
  await client.open();
  const viewReels = losingRows(client.rules);
  viewReels[1]![2] = 0;
  const features = [{ triggerType: 'DYNAMIC_ICON', values: [{ id: 2, position: 7 }] }];
  await client.playSpins((game) => [scatterWin(game, 1), { viewReels, features }]);
  expect(client.seen('sound icon_transition_15_sound')).toHaveLength(1);
  expect(client.slot().gameEnvironment.reelEngine.getStopedIconIndex(2, 1)).toBe(2);
  client.expectInOrder();
});

test('the companion wakes at the denomination', async () => {
  const client = await machineClient(278);
  await client.open();
  const { betManager } = client.slot();
  for (const value of [betManager.maxFeatureValue, betManager.minFeatureValue]) {
    betManager.setFeatureValue(value);
    client.scope.resolve(IEventAggregator).sendMessage(betManager.describeBet());
  }
  expect(client.seen('node companion_card')).toEqual([
    'node companion_card off',
    'node companion_card on',
    'node companion_card off',
  ]);
});

test('the treats are told in free spins too when the machine is opened in their middle', async () => {
  const client = await machineClient(278);
  await client.open();
  client.seat.states.treats = { count: 4 };
  client.player.setNextOutcome('slotRule', 'freeSpins');
  await client.spin();
  await client.playUntil(() => client.seat.last!.currentFreeSpins > 0, 'the free spins did not begin');
  await client.start();
  await client.playUntil(() => client.seat.last!.currentFreeSpins > 1, 'they did not go on');
  const { slotScene } = client.slot().gameEnvironment;
  expect(kit.requiredNode(slotScene, TextRendererNode, 'treats_txt').text).toBe('4 / 15');
});
