import { expect, test } from 'vitest';
import { lineWin, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(902);

test('in free spins the footer shows the win of the spin beside the total of the series', async () => {
  const client = await machineClient(902);
  await client.open();
  client.load((game) => [scatterWin(game, 3), lineWin(game, 40), lineWin(game, 70), {}]);
  await client.spin();
  const { winText, totalWinText } = client.slot().footer;
  await client.playUntil(() => winText!.text === '70' && totalWinText!.text === '110', 'the footer did not count');
  await client.rest();
  expect(totalWinText!.text).toBe('110');
});
