import { expect, test } from 'vitest';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { ExtraFreeSpinStartPopupComponent } from './machine';

testMachine(921);

test.each<[what: string, left: number, total: number, before: number | undefined, shown: number]>([
  ['the first trigger', 10, 10, undefined, 10],
  ['a trigger with a larger total', 10, 12, undefined, 11],
  ['a re-trigger without one', 9, 9, 4, 5],
])('the popup of %s', (_what, count, totalFreeSpins, before, shown) => {
  const answer = (left: number, total: number) => ({
    freeSpins: { count: left, isBegin: false },
    totalFreeSpins: total,
  });
  const { calculateFreeSpinsQuantity } = ExtraFreeSpinStartPopupComponent.prototype;
  expect(
    calculateFreeSpinsQuantity(
      answer(count, totalFreeSpins),
      before === undefined ? undefined : answer(before, before),
    ),
  ).toBe(shown);
});

test('free spins that are won during free spins are told as many as they are', async () => {
  const { seen } = await playMachine(921, (game) => [
    scatterWin(game, 3),
    scatterWin(game, 10, 11),
    ...Array(10).fill({}),
  ]);
  expect(seen('popup FreeSpinsStartMessage')).toEqual([
    'popup FreeSpinsStartMessage 3',
    'popup FreeSpinsStartMessage 8',
  ]);
});

test('a machine that opens on a scatter goes on without its popup', async () => {
  const client = await machineClient(921);
  await client.open();
  client.load((game) => [scatterWin(game, 1), {}]);
  await client.spin();
  await client.start();
  await client.rest();
  expect(client.seen('popup FreeSpinsStartMessage')).toEqual([]);
  client.expectInOrder();
});
