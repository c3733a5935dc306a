import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(138);

test('the meter counts the charms before they turn into jokers, and the wilds open only in a win', async () => {
  const client = await machineClient(138);
  await client.open();
  const { gameScene, reelEngine } = client.slot().gameEnvironment;
  const seen: unknown[] = [];
  const viewReels = losingRows(client.rules);
  viewReels[0] = [17, 20, 3, 4, 9];
  const charms = { id: 0, currentProgress: 2, progressiveSize: 10 };
  const winLines = [{ lineIndex: 1, iconsIndexes: [0, 1, 2], winAmount: 60 }];
  for (const won of [{}, { winLines, winAmount: 60 }]) {
    await client.playSpins([{ viewReels, progressiveStates: [charms], ...won }]);
    seen.push([0, 1, 2, 3].map((reel) => reelEngine.getStopedIconIndex(reel, 0)));
  }
  expect(seen).toEqual([
    [5, 5, 3, 4],
    [5, 5, 22, 23],
  ]);
  expect(gameScene.findByIdAs(TextRendererNode, 'progress_txt')!.text).toBe('2 / 10');
  client.expectInOrder();
});
