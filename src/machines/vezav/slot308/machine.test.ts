import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(308);

test('the last spin of the meter shows it full, and wins free spins that are announced as super ones', async () => {
  const client = await machineClient(308);
  await client.open();
  await client.playSpins(1);
  client.seat.states.spinProgress = { spins: 29 };
  const meter = () => client.slot().gameEnvironment.slotScene.findByIdAs(TextRendererNode, 'progress_txt')!.text;
  await client.spin();
  const isAnnounced = () => client.seen('popup Slot308SuperFreeSpinsStartPopup').length > 0;
  await client.playUntil(isAnnounced, 'no super free spins were announced');
  expect(meter()).toBe('30 / 30');
  await client.rest();
  expect(meter()).toBe('0 / 30');
});
