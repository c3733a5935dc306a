import { expect, test } from 'vitest';
import type { SlotGame } from '#standin/slots/slotGame';
import { losingRows, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import type { CountingJackpotPanelItem } from '../common/jackpots/countingJackpots';
import { randomWild, wild } from './Slot215Config';

testMachine(215);

const candleWin = (game: SlotGame) => {
  const viewReels = losingRows(game);
  viewReels[2]![3] = randomWild;
  const values = [3, 8, 13].map((position) => ({ id: wild, position }));
  return { viewReels, winAmount: 500, features: [{ triggerType: 'DYNAMIC_ICON', values }] };
};

test('a candle turns wild, and fills its reel before the win is told', async () => {
  const client = await machineClient(215);
  await client.open();
  await client.playSpins([candleWin(client.rules)]);
  const { reelEngine } = client.slot().gameEnvironment;
  expect([0, 1, 2].map((line) => reelEngine.getShownIcon(3, line))).toEqual([wild, wild, wild]);
  expect(client.seen('node expanded_wild anim', 'win')).toEqual(['node expanded_wild anim', 'win 500']);
  client.expectInOrder();
});

test('the total of free spins counts a win when the candle has filled its reel', async () => {
  const client = await machineClient(215);
  await client.open();
  client.load((game) => [scatterWin(game, 1), candleWin(game)]);
  await client.spin();
  await client.playUntil(() => client.slot().footer.winCounter.currentTotalWin === 500, 'the win was not counted');
  expect(client.seen('node expanded_wild').slice(-2)).toEqual(['node expanded_wild anim', 'node expanded_wild hide']);
});

test('a pot that has grown is small again as soon as it is paid', async () => {
  const client = await machineClient(215);
  await client.open();
  await client.playSpins(10);
  const [pot] = client.slot().scope.resolve(IJackpotItemsPanel).items as CountingJackpotPanelItem[];
  const grown = pot!.curValue;
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '4' }];
  const features = [{ triggerType: 'JACKPOT', values: [{ multipliers: [4, 10, 25, 80] }] }];
  const progressiveStates = [{ id: 1, coinsPrizePool: grown, checkpoints }];
  await client.playSpins([{ winAmount: grown, progressiveStates, features }]);
  expect([grown > 800, pot!.curValue, pot!.prevValue < 800]).toEqual([true, 800, true]);
});
