import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(282);

test('a puzzle that is whole tells what it pays', async () => {
  const client = await machineClient(282);
  await client.open();
  await client.playSpins(1);
  client.player.setNextOutcome('slotRule', 'puzzle');
  await client.playSpins(1);
  const [puzzle] = client.seat.last!.progressiveStates as { coinsPrizePool: number }[];
  const { slotScene } = client.slot().gameEnvironment;
  expect(puzzle!.coinsPrizePool).toBeGreaterThan(0);
  expect(slotScene.findByIdAs(TextRendererNode, 'progress_txt')?.text).toBe(`+${puzzle!.coinsPrizePool}`);
});
