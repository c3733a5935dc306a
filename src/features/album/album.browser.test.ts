import { expect, test } from 'vitest';
import { openClient } from '#test/browser';
import { albumState, grantCards } from './album.standin';

test('the mouse opens a chest, and its duplicate gives a star', async () => {
  await using client = await openClient();
  await client.stage('LobbyStage');
  const player = client.server.accounts.players[0]!;
  grantCards(player, [1001, 1001], 1, 'SPINS');
  await client.press('VudavEzozodPotPopup', 'openBtn');
  await expect.poll(() => client.text('VudavEzozodPotPopup', 'sparesBalanceText'), { timeout: 20_000 }).toBe('1');
  await client.press('VudavEzozodPotPopup', 'collectBtn');
  expect({ stars: player.state(albumState).stars, errors: client.errors }).toEqual({ stars: 1, errors: [] });
});
