import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(945);

test('a wild grows over its reel before the win is told, and stays so after a reload', async () => {
  const client = await machineClient(945);
  await client.open();
  const viewReels = losingRows(client.rules);
  viewReels[1]![2] = 2;
  const features = [{ triggerType: 'DYNAMIC_ICON', values: [2, 12].map((position) => ({ id: 2, position })) }];
  client.load([{ viewReels, features, winAmount: 60 }]);
  await client.spin();
  const shown = () =>
    [0, 1, 2].map((line) => client.slot().gameEnvironment.reelEngine.getStopedIconIndex(2, line)).join();
  const stopped = viewReels.map((icons) => icons[2]).join();
  await client.playUntil(() => shown() === stopped, 'the wild did not land alone');
  expect(client.seen('win')).toEqual([]);
  await client.playUntil(() => client.seen('win').length > 0, 'the win was not told');
  expect(shown()).toBe('2,2,2');
  await client.rest();
  client.expectInOrder();
  await client.open();
  expect(shown()).toBe('2,2,2');
  client.expectInOrder();
});
