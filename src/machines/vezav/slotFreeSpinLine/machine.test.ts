import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(932);

test('three jackpot icons win a pot, which is told once and begins anew after that', async () => {
  const potsWhenTold = new Set<string>();
  const client = await machineClient(932, { onPopup: () => void potsWhenTold.add(pots()) });
  const pots = () =>
    client.game.root
      .findAllById(TextRendererNode, 'jp_txt')
      .map(({ text }) => text)
      .join();
  await client.open();
  const before = pots();
  client.player.setNextOutcome('slotRule', 'jackpots');
  await client.spin();
  await client.rest();
  expect([...potsWhenTold]).toEqual([before]);
  expect(pots()).not.toBe(before);
  expect(client.seen('popup')).toEqual(['popup QueuedJackpotPopup']);
  expect(client.seen('state').filter((line) => line.includes('Jackpot'))).toHaveLength(1);
  client.expectInOrder();
});
