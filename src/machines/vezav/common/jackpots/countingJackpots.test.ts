import { expect, test, vi } from 'vitest';
import { machineClient } from '#test/playMachine';
import { IJackpotItemsPanel } from '../../../framework/components/jackpots/panelItems';
import type { CountingJackpotPanelItem } from './countingJackpots';

test.each([
  [137, 20_810],
  [215, 20_010],
])('on machine %i only a pot that is won falls, and first shows the %i that it pays', async (id, winAmount) => {
  const client = await machineClient(id);
  await client.open();
  const items = client.slot().scope.resolve(IJackpotItemsPanel).items as CountingJackpotPanelItem[];
  const shown = () => items.map(({ prevValue }) => Math.round(prevValue));
  const poolsOf = (coinsPrizePool: number) => items.map((_, index) => ({ id: index + 1, coinsPrizePool }));
  await client.playSpins([{ progressiveStates: poolsOf(20_000) }]);
  await client.wait(31_000);
  const full = shown();
  const { betManager } = client.slot();
  const bet = betManager.featureValue;
  for (const value of [20, bet]) {
    betManager.setClosestBet(value);
    await client.wait(20);
  }
  expect(shown(), 'after another bet').toEqual(full);

  const [, , pot, last] = poolsOf(20_010);
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '4' }];
  const won = { ...pot!, currentProgress: 1, progressiveSize: 1, checkpoints };
  const sign = vi.spyOn(items[2]!, 'updateWinAmount');
  await client.playSpins([{ winAmount, progressiveStates: [won, last!] }]);
  expect(sign).toHaveBeenCalledWith(winAmount);
  expect(shown()[2], 'the pot that was won').toBeLessThan(full[2]!);
  expect(shown()[3], 'another one').toBeGreaterThanOrEqual(full[3]!);
});
