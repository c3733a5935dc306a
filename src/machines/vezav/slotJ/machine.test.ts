import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { lineWin, machineClient } from '#test/playMachine';
import { ExpandableWildReelsCalculator } from './machine';
import { SlotJLinesFlameComponent } from './SlotJLinesFlameComponent';

testMachine(943);

test('a wild fills only a reel of its own size', () => {
  const reels = [
    [3, 4, 5],
    [2, 4, 5],
    [2, 3],
    [7, 7, 12],
  ];
  const calculator = new ExpandableWildReelsCalculator();
  expect(calculator.getExpandableWildReels(reels, [2, 12], 3)).toEqual([1, 3]);
  expect(calculator.getExpandableWildReels(reels, [2, 12], 4)).toEqual([]);
});

test('the stars follow a win line and explode reel by reel, until the next spin', async () => {
  const client = await machineClient(943);
  await client.open();
  const flame = client.slot().scope.resolve(SlotJLinesFlameComponent);
  const { lineModel } = client.slot().gameEnvironment;
  const bent = client.rules.field.lines.findIndex((rows) => new Set(rows).size === 3);
  const points = flame.getPolylinePoints(lineModel.getLine(bent).line);
  expect(points.map(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual(
    lineModel.getLineData(bent).points.map(({ point }) => [Math.round(point.x), Math.round(point.y)]),
  );
  const crossed = [
    { x: 300, y: 10 },
    { x: 150, y: 200 },
    { x: 200, y: 300 },
    { x: 400, y: 140 },
  ];
  // The border at 150 belongs to no reel, so the first reel takes the row of the first point.
  expect([0, 1, 2].map((reel) => flame.getNearestPosition(crossed, reel))).toEqual([0, 2, 1]);

  const explosions = flame.makeExplosionsAction([0, 1, 2].map((reel) => ({ reel, row: 0 })));
  expect(explosions.durationInMilliseconds).toBe(800);

  client.load((game) => [lineWin(game, 50), {}]);
  await client.spin();
  await client.playUntil(() => client.seen('node star_4 play').length > 0, 'the last star did not explode');
  expect(client.seen('node star_0 play', 'node star_1 play', 'node star_2 play')).toHaveLength(3);
  await client.rest();
  await client.spin();
  expect(client.seen('node lines_flame').at(-1)).toBe('node lines_flame default');
  await client.rest();
  client.expectInOrder();
});
