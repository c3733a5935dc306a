import { expect, test } from 'vitest';
import { ControlNode } from '#engine/nodes/ControlNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(144);

test('tiles stay broken when the machine is opened again, and the last ones open the bonus', async () => {
  const client = await machineClient(144);
  await client.open();
  const broken = () =>
    client
      .slot()
      .gameEnvironment.slotScene.findAllByPattern('tile_{0}', ControlNode)
      .flatMap((tile, position) => (tile.isInState('broken') ? [position] : []));
  const cracked = () => client.seen('node').filter((line) => line.endsWith(' crack'));
  await client.playSpins([{ brokenTilesPosition: [8, 7, 2] }]);
  expect(cracked(), 'the upper row goes first, and a row keeps its order').toEqual([
    'node tile_2 crack',
    'node tile_8 crack',
    'node tile_7 crack',
  ]);
  await client.open();
  expect([broken(), cracked().length]).toEqual([[2, 7, 8], 3]);

  const all = [7, 8, 2, ...Array(20).keys()].filter((position, place, list) => list.indexOf(position) === place);
  const { coins } = client.player;
  await client.playSpins([{ brokenTilesPosition: all, bonus: true }]);
  const won = client.player.coins - coins + client.slot().betManager.totalFeatureValue;
  expect([won > 0, client.slot().footer.winCounter.currentTotalWin], 'the footer tells what the bonus has won').toEqual(
    [true, won],
  );
  expect([cracked().length, client.seen('node progress_panel').includes('node progress_panel full')]).toEqual([
    20,
    true,
  ]);
  expect(broken()).toEqual([]);
  await client.open();
  expect(broken()).toEqual([]);
  client.expectInOrder();
});
