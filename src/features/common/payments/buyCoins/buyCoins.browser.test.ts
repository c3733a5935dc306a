import { expect, test } from 'vitest';
import { StandInServer } from '#standin/StandInServer';
import { openClient } from '#test/browser';
import { showToNewPlayers } from '#test/features/walk';

test('a player turns back at the cashier, then buys coins with the mouse', async () => {
  const server = new StandInServer();
  showToNewPlayers(server, 'Buy coins');
  await using client = await openClient({ server });
  await client.stage('LobbyStage');
  const coinsAsync = async () => Number((await client.text('TopPanel', 'balance')).replaceAll(',', ''));
  const before = await coinsAsync();
  await client.press('TopPanel', 'buyCoinsBtn');
  for (const name of ['Cancel', 'Pay']) {
    await client.press('BuyLine', 'buyBtn', { withText: '$9.99' });
    await client.page.getByRole('button', { name }).click();
  }
  expect(await client.text('PurchaseSuccessfulPopup', 'coinsText')).toBe('2,400,000');
  await client.press('PurchaseSuccessfulPopup', 'collectBtn');
  await client.press('StampCardScreen', 'collectBtn');
  await expect.poll(coinsAsync, { timeout: 15_000 }).toBe(before + 2_400_000);
  expect(client.errors).toEqual([]);
});
