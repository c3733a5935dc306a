import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { headlessGame } from '#test/headlessGame';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { lineWin, machineClient, playMachine, scatterWin } from '#test/playMachine';
import type { IReelEngine } from '../../framework/reels/engine/IReelEngine';
import { Slot236LandingCalculator } from './landing';
import { Slot236OverlayEntitiesController } from './randomWilds';
import { Slot236WayPoints } from './wayPoints';

testMachine(236);

test.each([
  { reels: [3, 0, 0, 0, 4], lands: [true, false, false, false, true] },
  { reels: [0, 0, 0, 0, 3], lands: [false, false, false, false, false] },
  { reels: [0, 9, 3, 0, 0], lands: [false, false, true, false, false] },
])('of the reels $reels, only whole ones of a stacked symbol land', ({ reels, lands }) => {
  const calculator = new Slot236LandingCalculator({} as IReelEngine, [3, 4], 1);
  calculator.processViewReels(reels.map((icon) => (icon ? [icon, icon, icon] : [3, 4, 3])));
  expect(calculator.landingConditions).toEqual(lands);
});

test('wilds take turns between the two ways beside their reel', () => {
  const { game } = headlessGame();
  const scene = new ContainerNode(game);
  for (const index of [0, 1, 2, 3]) scene.addChild(Object.assign(new ContainerNode(game), { id: `way_${index}` }));
  const points = new Slot236WayPoints(5, scene, 'way_{0}');
  const ways = (...reels: number[]) => reels.map((reel) => points.getWayPoint(reel).node.id);
  expect(ways(2, 2, 0, 4, 2)).toEqual(['way_1', 'way_2', 'way_0', 'way_3', 'way_1']);
  points.reset();
  expect(ways(2)).toEqual(['way_1']);
});

test('the end of the free spins tells their factor', async () => {
  const { seen } = await playMachine(236, (game) => [
    scatterWin(game, 1),
    { ...lineWin(game, 40), increasingFreeSpinMultiplier: 2 },
  ]);
  expect(seen('popup').at(-1)).toBe('popup Slot236FreeSpinsEndPopup');
});

test('the win is told when the wilds have settled, and the next spin takes them away', async () => {
  const client = await machineClient(236);
  await client.open();
  const viewReels = losingRows(client.rules);
  const winLines = [{ lineIndex: 1, iconsIndexes: [5, 6, 7], winAmount: 70 }];
  const features = [{ triggerType: 'DYNAMIC_ICON', values: [{ id: 2, position: 6 }] }];
  const isCovered = () => !!client.slot().scope.resolve(Slot236OverlayEntitiesController).tryGet({ reel: 1, line: 1 });
  const end = client.load([{ viewReels, winLines, winAmount: 70, features }]);
  await client.spin();
  await client.playUntil(() => client.seen('win').length > 0, 'no win was told');
  expect([client.answers(), isCovered()]).toEqual([end, true]);
  await client.rest();
  await client.open();
  expect(isCovered()).toBe(true);
  client.load([{}]);
  await client.spin();
  expect(isCovered()).toBe(false);
  await client.rest();
  client.expectInOrder();
});
