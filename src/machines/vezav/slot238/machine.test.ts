import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';
import * as kit from '../../kit';

testMachine(238);

test('a sticky icon makes room for the wild that lands under it, and is back for the next spin', async () => {
  const client = await machineClient(238);
  await client.open();
  const { reelEngine } = client.slot().gameEnvironment;
  const isShown = (reel: number) => {
    const sticky = kit.StickyWildEntityManager.getStickyIconEntity(reelEngine, reel, 1);
    return sticky && kit.EntityExtensions.get(sticky, reelEngine.entityComponents.visible);
  };
  const viewReels = losingRows(client.rules);
  viewReels[1]![3] = 2;
  const stickyIndexes = [6, 8];
  const end = client.load((game) => [
    { ...scatterWin(game, 2), stickyIndexes, freeSpinModeId: 1 },
    { viewReels, stickyIndexes },
    { stickyIndexes },
  ]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the first free spin did not come');
  expect([isShown(1), isShown(3)]).toEqual([true, true]);
  await client.playUntil(() => !isShown(3), 'the sticky icon stayed over the wild');
  expect(isShown(1)).toBe(true);
  await client.playUntil(() => client.answers() === end, 'the second free spin did not come');
  expect([isShown(1), isShown(3)]).toEqual([true, true]);
  await client.rest();
  expect([isShown(1), isShown(3)]).toEqual([undefined, undefined]);
  expect(client.seen('node river')).toEqual(['node river free_spins_1', 'node river ordinary']);
  client.expectInOrder();
});
