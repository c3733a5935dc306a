import { expect, test } from 'vitest';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IConditionProvider } from '../../framework/components/conditions/ConditionProvider';

testMachine(363);

test.each([
  // Further free spins do not begin the series anew.
  { what: 'until the free spins end', isReopened: false, chests: ['dim', 'default'] },
  { what: 'also when the machine opens with further free spins', isReopened: true, chests: ['dim', 'dim', 'default'] },
])('the giants have the reels, and the chests rest, $what', async ({ isReopened, chests }) => {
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
  if (isReopened) await client.start();
  await client.playUntil(() => client.answers() === end, 'the free spins did not go on');
  expect(isGiant()).toBe(true);
  await client.rest();
  expect(isGiant()).toBe(false);
  expect(client.seen('node chests')).toEqual(chests.map((state) => `node chests ${state}`));
  client.expectInOrder();
});

test('the chests that have landed are lit beside the reels, also when the machine is opened again', async () => {
  const client = await machineClient(363);
  await client.open();
  const lit = () =>
    client
      .slot()
      .gameEnvironment.slotScene.findAllByPattern('chest_{0}')
      .map((chest) => chest.getCurrentStateId());
  client.player.setNextOutcome('slotRule', 'jackpots');
  await client.playSpins(1);
  expect(lit()).toEqual(['found', 'found', 'found']);
  await client.open();
  expect(lit()).toEqual(['found', 'found', 'found']);
  await client.playSpins([{}]);
  expect(lit()).toEqual(['default', 'default', 'default']);
});
