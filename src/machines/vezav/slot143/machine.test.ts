import { expect, test, vi } from 'vitest';
import { lineWin, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(143);

test('only the free spins are played on the second reels, also when they are resumed', async () => {
  const client = await machineClient(143);
  await client.open();
  const active = () => client.slot().gameEnvironment.reelEngines.map((engine) => engine.active);
  const end = client.load((game) => [scatterWin(game, 2), lineWin(game, 40), {}]);
  const seen = [active()];
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the free spins did not start');
  seen.push(active());
  await client.start();
  await client.playUntil(() => client.answers() === end, 'the free spins were not resumed');
  seen.push(active());
  await client.rest();
  expect([...seen, active()]).toEqual([
    [true, false],
    [false, true],
    [false, true],
    [true, false],
  ]);
  client.expectInOrder();
});

test('a wild expands in the turn of its line', async () => {
  const client = await machineClient(143);
  await client.open();
  const { reelEngine } = client.slot().gameEnvironment;
  using start = vi.spyOn(reelEngine, 'startAnimation');
  const viewReels = [
    [4, 5, 6, 7, 8],
    [3, 2, 3, 9, 4],
    [6, 7, 8, 9, 5],
  ];
  const winLines = [{ lineIndex: 1, iconsIndexes: [5, 6, 7], winAmount: 50 }];
  await client.playSpins([{ viewReels, winLines, winAmount: 50 }]);
  await client.wait(4000);
  const wild = reelEngine.getStopedEntity(1, 1);
  expect(start.mock.calls.filter(([, name]) => name === 'expand').map(([entity]) => entity === wild)).toEqual([true]);
});
