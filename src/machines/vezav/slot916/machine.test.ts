import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';
import { ISpinStopFooter } from '../../framework/screen/footer/footerFacets';

testMachine(916);

test('free spins show their average bet and their factor, also after a reload, until they end', async () => {
  const client = await machineClient(916);
  await client.open();
  const shownBet = () => client.slot().scope.resolve(ISpinStopFooter).slotFooter!.nodes.totalBetText.text;
  const usual = shownBet();
  client.load((game) => [{ ...scatterWin(game, 2), averageBet: 3.75, increasingFreeSpinMultiplier: 1 }, {}, {}]);
  await client.spin();
  for (const isOpenedAgain of [false, true]) {
    if (isOpenedAgain) await client.start();
    await client.playUntil(() => shownBet() === '75', 'the average bet did not show');
  }
  await client.rest();
  expect(shownBet()).toBe(usual);
  expect(client.seen('node multiplier_panel')).toEqual([
    'node multiplier_panel show',
    'node multiplier_panel show',
    'node multiplier_panel default',
  ]);
});
