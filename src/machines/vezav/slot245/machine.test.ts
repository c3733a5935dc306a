import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { ITotalWinController } from '../../framework/screen/footer/footerFacets';

testMachine(245);

test('coins fall out from below, each for more, and the footer adds them to the win before, with the jackpot of a full row', async () => {
  const client = await machineClient(245);
  await client.open();
  const { scope, gameEnvironment } = client.slot();
  const coins = losingRows(client.rules);
  for (const row of [0, 1]) coins[row]![0] = [18, 17][row]!;
  const prize = (jackpotId: number, multiplier: number) => ({ jackpotId, win: 500, jackpotMultiplier: { multiplier } });
  const moves = (...pairs: [number, number][]) =>
    pairs.map(([sourcePosition, destinationPosition]) => ({ sourcePosition, destinationPosition }));
  const steps = [
    { movedPositions: moves([0, 5], [5, 10]), removedPositions: [10], winMultiplier: 1 },
    {
      movedPositions: moves([5, 10]),
      removedPositions: [10],
      winMultiplier: 3,
      lockItLink: { prizes: [prize(0, 1), prize(1, 3)], wonPrize: prize(1, 3) },
    },
  ];
  const falls = (...values: object[]) => ({
    viewReels: coins,
    reSpinCount: 1,
    features: [{ triggerType: 'FALLEN_ICONS', values }],
  });
  client.load([{ viewReels: coins, winAmount: 40, reSpinCount: 1 }, falls(...steps), falls(steps[0]!), {}]);
  await client.spin();
  await client.playUntil(() => client.answers() === 4, 'the coins did not fall');
  const { totalFeatureValue: bet } = gameEnvironment.betManager;
  expect(scope.resolve(ITotalWinController).currentTotalWin).toBe(40 + 0.5 * bet + 3 * bet + 1500 + 0.5 * bet);
  await client.rest();
  client.expectInOrder();
});
