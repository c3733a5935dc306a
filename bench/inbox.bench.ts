import { inbox, receiveGifts } from '#features/inbox/server/inboxApis.standin';
import type { UiTestGlobals } from '#shell/uitest/UiTestHook';
import { openClient } from '#test/browser';
import { countDrawCalls } from '#test/countDrawCalls';
import type { Benchmark } from './benchmark';
import { settleAsync } from './measureVisits';
import { timeFrames, timeScripts } from './timeScripts';

const entries = 1000;

/** Runs in the page: the milliseconds from the next click until a row of the inbox is shown. */
async function timeOpening() {
  await new Promise((end) => addEventListener('pointerup', end, { once: true, capture: true }));
  const start = performance.now();
  while ('why' in (globalThis as UiTestGlobals).uitest!.Api!.isShown('InboxCoinsItem')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - start;
}

const benchmark: Benchmark = async () => {
  await using client = await openClient();
  const { page } = client;
  await client.stage('LobbyStage');
  const player = client.server.accounts.players[0]!;
  receiveGifts(player, entries - player.state(inbox).gifts.length);
  await page.addInitScript(timeScripts);
  await page.reload();
  const button = await client.pointOf('InboxIcon', 'inboxButton');
  await settleAsync(page);
  await page.evaluate(timeFrames, 120);
  const atRest = await page.evaluate(timeFrames, 120);
  const draws = await page.evaluate(countDrawCalls);

  const opening = page.evaluate(timeOpening);
  await page.evaluate(timeFrames, 2); // The page must be listening before the click.
  await page.mouse.click(button.x, button.y);
  const opened = await opening;
  const { x, y } = await client.pointOf('InboxCoinsItem', 'collectOnlyBtn', { index: 0 });
  await page.mouse.move(x, y);
  const rowsBefore = await client.tree();
  let scrolling: number | undefined;
  const timing = page.evaluate(timeFrames, 120).then((time) => (scrolling = time));
  while (scrolling === undefined) await page.mouse.wheel(0, 120);
  if ((await client.tree()) === rowsBefore) throw new Error('The inbox did not scroll');
  return [
    { what: 'lobby with its bottom panel at rest: script in a frame', ours: atRest, unit: 'ms', goal: 1 },
    { what: 'lobby with its bottom panel at rest: draw calls', ours: draws, unit: 'calls', goal: 60 },
    { what: 'inbox of 1,000 entries: from the click to its first row', ours: opened, unit: 'ms', goal: 300 },
    { what: 'inbox of 1,000 entries: script in a frame while it scrolls', ours: await timing, unit: 'ms', goal: 2 },
  ];
};
export default benchmark;
