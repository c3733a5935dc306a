import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(904);

test('a nudged reel tells its win only when it has come to rest', async () => {
  const client = await machineClient(904);
  await client.open();
  const rows = [5, 6, 7].map((icon) => [icon, 2, icon + 1, icon + 2, 3]);
  const stopped = rows.map((icons, row) => (row < 2 ? icons.with(1, 4 + row) : icons));
  const values = [
    { originalReelsWithoutModifications: stopped, movedPositions: [{ sourcePosition: 11, destinationPosition: 1 }] },
  ];
  client.load([{ viewReels: rows, winAmount: 80, features: [{ triggerType: 'REEL_MOVEMENT', values }] }]);
  await client.spin();
  const { reelEngine } = client.slot().gameEnvironment;
  const secondReel = () => [0, 1, 2].map((line) => reelEngine.getStopedIconIndex(1, line)).join();
  await client.playUntil(() => secondReel() === '4,5,2', 'the reel did not stop short');
  expect(client.seen('win')).toEqual([]);
  await client.playUntil(() => client.seen('win').length > 0, 'the win was not told');
  expect(secondReel()).toBe('2,2,2');
  await client.rest();
  client.expectInOrder();
});
