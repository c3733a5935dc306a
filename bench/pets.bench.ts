import { openClient } from '#test/browser';
import { countDrawCalls } from '#test/countDrawCalls';
import { type Benchmark, type Figure, median } from './benchmark';
import { timeFrames, timeScripts } from './timeScripts';

const visits = 50;

const benchmark: Benchmark = async () => {
  await using client = await openClient();
  const { page, press } = client;
  const openAsync = async () => {
    const { x, y } = await client.pointOf('PetTabButton', 'tabBtn');
    const start = performance.now();
    await page.mouse.click(x, y);
    await client.pointOf('PetMainPage', 'closeBtn');
    return performance.now() - start;
  };
  const closeAsync = async () => {
    await press('PetMainPage', 'closeBtn');
    await client.pointOf('PetTabButton', 'tabBtn');
    return client.call('counts');
  };
  // The first visit has the stand-in draw its art.
  await openAsync();
  await page.addInitScript(timeScripts);
  await page.reload();
  await client.stage('LobbyStage');
  await page.waitForTimeout(8000); // The features' packages download in the background.
  const first = await openAsync();
  await page.evaluate(timeFrames, 120);
  const [script, draws] = [await page.evaluate(timeFrames, 120), await page.evaluate(countDrawCalls)];
  await closeAsync();
  await openAsync();
  const before = await closeAsync();
  const openings: number[] = [];
  let after = before;
  while (openings.length < visits) {
    openings.push(await openAsync());
    after = await closeAsync();
  }
  return [
    { what: "the pet's page opens for the first time", ours: first, unit: 'ms', goal: 1000 },
    { what: 'and later', ours: median(openings), unit: 'ms', goal: 300 },
    { what: 'at rest: script in a frame', ours: script, unit: 'ms', goal: 1 },
    { what: 'at rest: draw calls', ours: draws, unit: 'calls', goal: 40 },
    ...(Object.keys(before) as (keyof typeof before)[]).map((kind): Figure => ({
      what: `left over after ${visits} visits`,
      ours: after[kind] - before[kind],
      unit: kind,
      goal: 0,
    })),
  ];
};
export default benchmark;
