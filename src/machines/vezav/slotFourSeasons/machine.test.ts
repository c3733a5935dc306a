import { expect, test } from 'vitest';
import { Table } from '#standin/slots/Table';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IJackpotPanelDataProvider } from '../../kit';

testMachine(915);

test('the jackpots of the wheel are those that the panel shows', async () => {
  const client = await machineClient(915);
  await client.open();
  client.player.setNextOutcome('slotRule', 'externalBonus');
  await client.spin();
  const bonus = client.rules.rules.find(({ name }) => name === 'externalBonus')!;
  const wheel = bonus.pick!(new Table(client.rules, client.player), { isStart: true, choice: 0 });
  const prizes = (wheel as { bonusPrizeMessages: { jackpotId: number; value: number }[] }).bonusPrizeMessages;
  const panel = client.slot().scope.resolve(IJackpotPanelDataProvider).items;
  for (const [index, { winAmount }] of panel.entries()) {
    expect(prizes.find(({ jackpotId }) => jackpotId === index + 1)?.value, `jackpot ${index + 1}`).toBe(winAmount);
  }
});
