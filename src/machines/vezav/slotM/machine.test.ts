import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';

testMachine(946);

test('the dear icons have their winter look until the last free spin, also after a reload', async () => {
  const client = await machineClient(946);
  await client.open();
  const viewReels = losingRows(client.rules);
  const shown = () => client.slot().gameEnvironment.reelEngine.getStopedIconIndex(0, 0);
  expect(viewReels[0]![0]).toBe(3);
  const end = client.load((game) => [scatterWin(game, 2), { viewReels }, { viewReels }]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1 && shown() === 23, 'the icon did not change');
  await client.start();
  expect(shown()).toBe(23);
  await client.rest();
  expect(shown()).toBe(3);
  await client.open();
  expect(shown()).toBe(3);
  client.expectInOrder();
});
