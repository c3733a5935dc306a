import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';

testMachine(279);

test('wilds fly in only in free spins, and pay there', async () => {
  const client = await machineClient(279);
  await client.open();
  const wilds = [{ triggerType: 'DYNAMIC_ICON', values: [{ id: 2, position: 7 }] }];
  await client.playSpins([{ features: wilds }]);
  expect(client.seen('sound icon_transition_15_sound')).toEqual([]);
  await client.playSpins((game) => [scatterWin(game, 2), {}, { features: wilds }]);
  expect(client.seen('sound icon_transition_15_sound')).toHaveLength(1);
  expect(client.slot().gameEnvironment.reelEngine.getStopedIconIndex(2, 1)).toBe(2);
  client.expectInOrder();
});
