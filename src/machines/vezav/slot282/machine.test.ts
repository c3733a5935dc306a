import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(282);

test('a puzzle that is whole tells what it pays, and only then the win has it', async () => {
  const client = await machineClient(282);
  await client.open();
  await client.playSpins(1);
  client.player.setNextOutcome('slotRule', 'puzzle');
  client.player.setNextOutcome('slotRows', losingRows(client.rules));
  await client.spin();
  const { winCounter } = client.slot().footer;
  await client.playUntil(() => winCounter.currentTotalWin > 0, 'the prize did not come');
  const [puzzle] = client.seat.last!.progressiveStates as { coinsPrizePool: number }[];
  const { slotScene } = client.slot().gameEnvironment;
  expect(puzzle!.coinsPrizePool).toBeGreaterThan(0);
  expect(slotScene.findByIdAs(TextRendererNode, 'progress_txt')?.text).toBe(`+${puzzle!.coinsPrizePool}`);
});
