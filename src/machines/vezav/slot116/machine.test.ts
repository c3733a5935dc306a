import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(116);

test('the dancer covers the reel on which the wild lands next, and stands still in the last re-spin', async () => {
  const client = await machineClient(116);
  await client.open();
  const { gameScene, reelEngine } = client.slot().gameEnvironment;
  const { transformModel } = gameScene.findById('dancer')!;
  const home = transformModel.x;
  const covered: number[] = [];
  reelEngine.vezavAccelerated.add(() => covered.push((transformModel.x - home) / 150), covered);
  const on = (reel: number) => losingRows(client.rules).map((icons) => icons.with(reel, 13));
  await client.playSpins([{ viewReels: on(2), reSpinCount: 2 }, { viewReels: on(1) }, { viewReels: on(0) }]);
  expect([...new Set(covered.slice(covered.indexOf(1)))]).toEqual([1, 0]);
  expect(client.seen('node dancer').map((line) => line.split(' ')[2])).toEqual([
    'hide',
    'dance',
    'hide',
    'dance',
    'static',
    'hide',
  ]);
});
