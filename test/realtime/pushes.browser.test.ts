import { expect, it } from 'vitest';
import { openClient } from '../browser';

it('brings a push to the page, over the WebSocket and, when that is refused, by polling', async () => {
  await using client = await openClient();
  const { server, origin, page } = client;
  await client.stage('LobbyStage');
  const player = server.accounts.players.at(-1)!;
  const pushAndSeeAsync = async (balanceInCoins: number) => {
    player.coins = balanceInCoins;
    const body = JSON.stringify({ key: 'User.BalanceAndLevel', payload: { userStatus: { balanceInCoins } } });
    await fetch(`${origin}/standin/push`, { method: 'POST', headers: { 'content-type': 'application/json' }, body });
    const balance = () => client.text('TopPanelUiControl', 'balance');
    await expect.poll(balance, { timeout: 25_000 }).toBe(String(balanceInCoins));
  };
  await pushAndSeeAsync(777);
  expect(client.errors).toEqual([]);

  const polled = page.waitForRequest(/realtime-poll/, { timeout: 25_000 });
  server.faults.add({ kind: 'away', path: '/realtime', times: 3 });
  server.broker.sessionOf(player)!.cut();
  await Promise.all([pushAndSeeAsync(888), polled]);
});
