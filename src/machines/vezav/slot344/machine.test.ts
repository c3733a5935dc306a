import { expect, test } from 'vitest';
import { lineWin, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(344);

test('the counter shows from the first free spin until the popup at their end', async () => {
  const client = await playMachine(344, (game) => [scatterWin(game, 2), lineWin(game, 40), {}]);
  expect(client.seen('popup FreeSpinsStartPopup', 'popup FreeSpinsEndWinPopup', 'node fs_count')).toEqual([
    'popup FreeSpinsStartPopup',
    'node fs_count show',
    'popup FreeSpinsEndWinPopup',
    'node fs_count default',
  ]);
  client.expectInOrder();
});
