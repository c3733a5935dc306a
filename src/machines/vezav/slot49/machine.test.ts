import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { FooterEventsLinesDecreasePressed } from '../../framework/screen/footer/footerMessages';

testMachine(49);

test('the ways cannot be had for the price of a single line', async () => {
  const client = await machineClient(49);
  await client.open();
  const { slotFooter } = client.slot().footer;
  expect(client.isSeen(slotFooter!.nodes.linesDecreaseButton)).toBe(false);
  client.scope.resolve(IEventAggregator).sendMessage(new FooterEventsLinesDecreasePressed());
  const { coins } = client.player;
  client.load([{}]);
  await client.spin();
  expect(coins - client.player.coins).toBe(200);
  await client.rest();
  client.expectInOrder();
});

test('a win in several ways has a thread for each, and counts them', async () => {
  const client = await machineClient(49);
  await client.open();
  const viewReels = losingRows(client.rules);
  // One, two and three of the icon on the first reels: six ways along eight threads.
  const iconsIndexes = [0, 1, 6, 2, 7, 12];
  for (const cell of iconsIndexes) viewReels[Math.floor(cell / 5)]![cell % 5] = 3;
  client.load([{ viewReels, winAmount: 60, winLines: [{ lineIndex: 1, iconsIndexes, winAmount: 60 }] }]);
  await client.spin();
  await client.playUntil(() => client.seen('lines').length > 0, 'no win was drawn');
  const litCells = iconsIndexes.length;
  expect(client.seen('lines')[0]).toBe(`lines ${8 + litCells}`);
  expect(client.slot().gameEnvironment.gameScene.findByIdAs(TextRendererNode, 'ways_txt')!.text).toBe('6');
  await client.rest();
  client.expectInOrder();
});
