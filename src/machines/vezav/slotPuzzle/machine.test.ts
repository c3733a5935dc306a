import { expect, test } from 'vitest';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(920);

test('free spins take the place of the puzzle, and go on without their popup when the machine opens in them', async () => {
  const client = await machineClient(920);
  await client.open();
  const state = [{ id: 5, currentProgress: 2, progressiveSize: 9 }];
  const features = [{ triggerType: 'XML_ENABLED_PERIOD', values: [600] }];
  client.load((game) => [{ ...scatterWin(game, 1), progressiveStates: state, features }, { progressiveStates: state }]);
  await client.spin();
  await client.start();
  await client.rest();
  expect(client.seen('popup')).toEqual(['popup FreeSpinsEndMessage 0', 'popup FreeSpinsPopup']);
  const panel = client.seen('node').filter((line) => line.startsWith('node puzzle_panel'));
  expect(panel.slice(-2)).toEqual(['node puzzle_panel hide', 'node puzzle_panel active']);
  const pot = client.seen('node jackpot_0').map((line) => line.split(' ').at(-1));
  expect(pot.slice(-2), 'the pots rest meanwhile').toEqual(['dimmed', 'default']);
  client.expectInOrder();
});
