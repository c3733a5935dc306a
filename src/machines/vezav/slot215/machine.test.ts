import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { randomWild, wild } from './Slot215Config';

testMachine(215);

test('a candle turns wild, and fills its reel before the win is told', async () => {
  const client = await machineClient(215);
  await client.open();
  const viewReels = losingRows(client.rules);
  viewReels[2]![3] = randomWild;
  const values = [3, 8, 13].map((position) => ({ id: wild, position }));
  await client.playSpins([{ viewReels, winAmount: 500, features: [{ triggerType: 'DYNAMIC_ICON', values }] }]);
  const { reelEngine } = client.slot().gameEnvironment;
  expect([0, 1, 2].map((line) => reelEngine.getShownIcon(3, line))).toEqual([wild, wild, wild]);
  expect(client.seen('node expanded_wild anim', 'win')).toEqual(['node expanded_wild anim', 'win 500']);
  client.expectInOrder();
});
