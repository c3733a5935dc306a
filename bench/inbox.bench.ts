import { inbox, receiveGifts } from '#features/inbox/server/inboxApis.standin';
import type { UiTestGlobals } from '#shell/uitest/UiTestHook';
import { openClient } from '#test/browser';
import { countDrawCalls } from '#test/countDrawCalls';
import type { Benchmark } from './benchmark';
import { timeScripts } from './timeScripts';

const entries = 1000;

/** Runs in the page: turns the wheel in each of that many frames, and gives their mean time of script. */
async function timeFrames([count, x, y, deltaY]: readonly [number, number, number, number]) {
  const { spent } = globalThis as unknown as { spent: { milliseconds: number } };
  const canvas = document.querySelector('canvas')!;
  spent.milliseconds = 0;
  for (let frame = 0; frame < count; frame++) {
    if (deltaY) canvas.dispatchEvent(new WheelEvent('wheel', { clientX: x, clientY: y, deltaY, bubbles: true }));
    await new Promise(requestAnimationFrame);
  }
  return spent.milliseconds / count;
}
/** Runs in the page: the milliseconds from the next click until a row of the inbox is shown. */
async function timeOpening() {
  await new Promise((end) => addEventListener('pointerup', end, { once: true, capture: true }));
  const start = performance.now();
  while ('why' in (globalThis as UiTestGlobals).uitest!.Api!.isShown('InboxCoinsItem'))
    await new Promise(requestAnimationFrame);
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
  await page.evaluate(timeFrames, [120, 0, 0, 0] as const);
  const atRest = await page.evaluate(timeFrames, [120, 0, 0, 0] as const);
  const draws = await page.evaluate(countDrawCalls);

  const opening = page.evaluate(timeOpening);
  await page.mouse.click(button.x, button.y);
  const opened = await opening;
  const { x, y } = await client.pointOf('InboxCoinsItem', 'collectOnlyBtn', { index: 0 });
  await page.mouse.move(x, y);
  const rowsBefore = await client.tree();
  const scrolling = await page.evaluate(timeFrames, [120, x, y, 40] as const);
  if ((await client.tree()) === rowsBefore) throw new Error('The inbox did not scroll');
  return [
    { what: 'lobby with its bottom panel at rest: script in a frame', ours: atRest, unit: 'ms', goal: 1 },
    { what: 'lobby with its bottom panel at rest: draw calls', ours: draws, unit: 'calls', goal: 60 },
    { what: 'inbox of 1,000 entries: from the click to its first row', ours: opened, unit: 'ms', goal: 300 },
    { what: 'inbox of 1,000 entries: script in a frame while it scrolls', ours: scrolling, unit: 'ms', goal: 2 },
  ];
};
export default benchmark;
