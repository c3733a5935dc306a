import { expect, test } from 'vitest';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IConditionProvider } from '../../framework/components/conditions/ConditionProvider';

testMachine(363);

test('the giants have the reels, and the chests rest, until the free spins end', async () => {
  const client = await machineClient(363);
  const isGiant = () =>
    client.slot().scope.resolve(IConditionProvider).getCondition('IS_ONE_OF_3X_3_TYPES').isSatisfied();
  await client.open();
  expect(isGiant()).toBe(false);
  const mode = { freeSpinModeId: 8 };
  const end = client.load((game) => [
    { ...scatterWin(game, 2), ...mode },
    { ...scatterWin(game, 2, 3), ...mode },
    mode,
  ]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the free spins did not start');
  expect(isGiant()).toBe(true);
  await client.rest();
  expect(isGiant()).toBe(false);
  // Further free spins do not begin the series anew.
  expect(client.seen('node chests')).toEqual(['node chests dim', 'node chests default']);
  client.expectInOrder();
}, 60_000);
