import { expect, test } from 'vitest';
import { StandInServer } from '#standin/StandInServer';
import { openClient } from '#test/browser';
import { showToNewPlayers } from '#test/features/walk';

test('a player buys coins in the store with the mouse, and earns a stamp', async () => {
  const server = new StandInServer();
  showToNewPlayers(server, 'Coin store');
  await using client = await openClient({ server });
  await client.stage('LobbyStage');
  const coinsAsync = async () => Number((await client.text('TopPanel', 'balance')).replaceAll(',', ''));
  const before = await coinsAsync();

  await client.press('TopPanel', 'buyCoinsBtn');
  await client.press('NewStoreItem', 'buyBtn', { withText: '$1.99' });
  await client.page.getByRole('button', { name: 'Pay' }).click();
  await client.press('PurchaseSuccessfulPopup', 'collectBtn');
  await client.press('StampCardScreen', 'collectBtn');

  await expect.poll(coinsAsync, { timeout: 15_000 }).toBe(before + 300_000);
  expect(client.errors).toEqual([]);
});
