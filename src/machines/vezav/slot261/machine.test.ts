import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot261ChoicePopup } from './scatterGame';

testMachine(261);

test('the chosen free spins are played with their wilds, and a reload does not ask again', async () => {
  const client = await machineClient(261, {
    onPopup(popup) {
      if (popup instanceof Slot261ChoicePopup) popup.close(2);
      return popup instanceof Slot261ChoicePopup;
    },
  });
  await client.open();
  client.player.setNextOutcome('slotRule', 'freeSpins');
  await client.spin();
  const before = client.answers();
  await client.playUntil(() => client.answers() > before, 'no free spin came');
  expect(client.seat.last!.viewReels.map((icons) => icons.filter((icon) => icon === 12).length)).toEqual([1, 1, 1]);
  await client.open();
  expect(client.answers() - before).toBe(5);
  expect(client.seen('popup Slot261ChoicePopup')).toHaveLength(1);
  client.expectInOrder();
});

test('the last step turns the footprints wild before the win is told, and each bet has its own trail', async () => {
  const client = await machineClient(261);
  await client.open();
  const { gameEnvironment, betManager } = client.slot();
  const trails = [
    { betValue: 10, value: 0, size: 10, stickyIndexes: [] },
    { betValue: 20, value: 4, size: 9, stickyIndexes: [3, 8] },
  ];
  await client.playSpins([
    {
      winAmount: 90,
      winLines: [{ lineIndex: 0, iconsIndexes: [5, 6, 7], winAmount: 90 }],
      progressiveStates: [{ id: 0, currentProgress: 10, progressiveSize: 10 }],
      features: [
        { triggerType: 'DYNAMIC_ICON', values: [{ id: 2, position: 6 }] },
        { triggerType: 'PROGRESS_BY_BET', values: trails },
      ],
    },
  ]);
  expect(losingRows(client.rules, 1)[1]![1]).not.toBe(2);
  expect(gameEnvironment.reelEngine.iconsOf(client.slot().stateMachine.stop.currentResponse)[1]![1]).toBe(2);
  expect(client.seen('node footprint_6 turn', 'win')).toEqual(['node footprint_6 turn', 'win 90']);
  client.expectInOrder();

  const shown = () => gameEnvironment.slotScene.findByIdAs(TextRendererNode, 'progress_txt')!.text;
  expect(shown()).toBe('0 / 10');
  betManager.increaseFeatureIndex();
  client.scope.resolve(IEventAggregator).sendMessage(betManager.describeBet());
  expect(shown()).toBe('4 / 9');
  expect(client.seen('node footprint_3', 'node footprint_8').slice(-2)).toEqual([
    'node footprint_3 show',
    'node footprint_8 show',
  ]);
});

test('in free spins and after them the trail of each bet is in sight, also when the machine opens anew', async () => {
  const client = await machineClient(261);
  await client.open();
  const shown = () => client.slot().gameEnvironment.slotScene.findByIdAs(TextRendererNode, 'progress_txt')!.text;
  client.player.setNextOutcome('slotRule', 'freeSpins');
  await client.spin();
  await client.playUntil(() => client.answers() === 3, 'the free spins did not begin');
  await client.start();
  await client.playUntil(() => client.answers() === 4, 'they did not go on');
  expect(shown()).toBe('1 / 10');
  await client.rest();
  await client.open();
  expect(shown()).toBe('1 / 10');
  const { betManager } = client.slot().gameEnvironment;
  betManager.increaseFeatureIndex();
  client.scope.resolve(IEventAggregator).sendMessage(betManager.describeBet());
  expect(shown()).toBe('0 / 10');
});
