import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(925);

test('the market sells cards for the drops of the reels, and keeps what is left of them', async () => {
  const client = await machineClient(925);
  await client.open();
  const { iconModel, slotScene } = client.slot().gameEnvironment;
  const textOf = (icon: number, id: string) => iconModel.icon(icon, false)!.findByIdAs(TextRendererNode, id)!.text;
  expect([textOf(12, 'value_txt'), textOf(13, 'amount')]).toEqual(['2', '$100']);

  client.player.setNextOutcome('slotRule', 'market');
  await client.playSpins(1);
  const { drops, sold, paid, pot } = client.seat.states.market as Record<string, number> & { sold: number[] };
  expect([sold.length > 0, paid]).toEqual([true, pot]);
  expect(slotScene.findByIdAs(TextRendererNode, 'drops_txt')!.text).toBe(String(drops));
  expect(client.seen('node basket')).toEqual(['node basket won']);
  client.expectInOrder();
});
