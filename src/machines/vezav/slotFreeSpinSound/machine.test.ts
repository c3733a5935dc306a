import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(928);

test('free spins that win further ones tell how many of them were won', async () => {
  const client = await machineClient(928);
  await client.open();
  client.player.setNextOutcome('slotRule', 'freeSpins', 'freeSpins');
  await client.spin();
  await client.rest();
  expect(client.seen('popup FreeSpinsStartMessage').slice(0, 2)).toEqual([
    'popup FreeSpinsStartMessage 8',
    'popup FreeSpinsStartMessage 8',
  ]);
});
