import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(932);

test('three jackpot icons win a pot, which is told once', async () => {
  const client = await machineClient(932);
  await client.open();
  client.player.setNextOutcome('slotRule', 'jackpots');
  await client.spin();
  await client.rest();
  expect(client.seen('popup')).toEqual(['popup QueuedJackpotPopup']);
  expect(client.seen('state').filter((line) => line.includes('Jackpot'))).toHaveLength(1);
  client.expectInOrder();
});
