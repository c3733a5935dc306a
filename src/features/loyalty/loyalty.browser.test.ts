import { expect, test } from 'vitest';
import { openClient } from '#test/browser';

test('the page of the loyalty programme opens over the lobby, and only that page can close it', async () => {
  await using client = await openClient();
  await client.stage('LobbyStage');
  await client.press('TopPanel', 'brindlexRewardsBtn');
  const frame = client.page.frameLocator('#gildmarkiframe');
  expect(await frame.locator('h1').textContent()).toBe('Bronze status');

  await client.page.evaluate(async () => {
    const stranger = document.body.appendChild(document.createElement('iframe'));
    stranger.srcdoc = `<script>parent.postMessage('popupdata?GildmarkPopupEvent.close', '*')</script>`;
    await new Promise((heard) => addEventListener('message', heard, { once: true }));
  });
  expect(await client.page.locator('#gildmarkiframe').count()).toBe(1);

  await frame.locator('button').click();
  await expect.poll(() => client.page.locator('#gildmarkiframe').count()).toBe(0);
  expect(client.errors).toEqual([]);
});
