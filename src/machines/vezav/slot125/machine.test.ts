import { expect, test, vi } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, scatterWin } from '#test/playMachine';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import type { PooledJackpotPanelItem } from '../common/jackpots/pooledJackpots';
import { Slot125DenominationPanelComponent } from './Slot125DenominationPanelComponent';
import { Slot125JackpotPanelComponent } from './Slot125JackpotPanelComponent';

testMachine(125);

test('a bet lights all jackpots up to its own, and only the dearest is heard', async () => {
  const client = await machineClient(125);
  await client.open();
  const { betManager } = client.slot();
  const panel = client.slot().scope.resolve(Slot125DenominationPanelComponent);
  const { slotScene } = client.slot().gameEnvironment;
  const lit = () =>
    [0, 1, 2, 3].map((place) => slotScene.findByIdAs(ControlNode, `denomination_icon_${place}`)!.getCurrentStateId());
  expect(lit()).toEqual(['active', 'dimmed', 'dimmed', 'dimmed']);

  betManager.setClosestBet(200);
  await client.wait(100);
  expect(lit()).toEqual(['active', 'active', 'active', 'dimmed']);
  expect(client.seen('sound').filter((line) => line.includes('denomination'))).toEqual(['sound denomination_2']);

  const end = client.load((game) => [scatterWin(game, 1), {}]);
  await client.spin();
  await client.playUntil(() => client.answers() === end, 'the free spin did not start');
  panel.updateIcons(10, true);
  await client.wait(100);
  expect(lit(), 'the free spins keep their jackpots').toEqual(['active', 'active', 'active', 'dimmed']);
  await client.rest();
  betManager.setClosestBet(1000);
  await client.wait(100);
  expect(panel.isMegaJackpotActive).toBe(true);
});

test.each([
  { bet: 200, level: 0, expected: 200 },
  { bet: 200, level: 2, expected: 200 },
  { bet: 10, level: 2, expected: 200 },
])('at bet $bet, the jackpot level $level leads to bet $expected', async ({ bet, level, expected }) => {
  const client = await machineClient(125);
  await client.open();
  const { betManager } = client.slot();
  betManager.setClosestBet(bet);
  const press = async (id: string) => {
    const find = () => client.game.root.findById(id);
    const canPress = () => {
      const node = find();
      return node instanceof ButtonNode && client.canPress(node);
    };
    for (let tries = 0; tries < 50 && !canPress(); tries++) await client.wait(100);
    client.touch((find() as ButtonNode).getWorldCenterPosition());
    await client.wait(500);
  };
  await press('btn_denominations');
  await press(`level_${level}`);
  expect(betManager.featureValue).toBe(expected);
});

test('the jackpots count from a little below what they pay', async () => {
  const client = await machineClient(125);
  await client.open();
  const prize = { winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '0.1' };
  const progressiveStates = [
    { id: 1, coinsPrizePool: 40, checkpoints: [prize] },
    { id: 2, coinsPrizePool: 500, checkpoints: [] },
  ];
  await client.playSpins([{ progressiveStates }]);
  client.slot().scope.resolve(Slot125JackpotPanelComponent).updateJackpots(false);
  const items = client.slot().scope.resolve(IJackpotItemsPanel).items as PooledJackpotPanelItem[];
  expect(items.slice(0, 2).map(({ prevValue, curValue }) => [prevValue, curValue])).toEqual([
    [58.8, 60],
    [8400, 8500],
  ]);
});

test('a pot that was paid begins anew at once, and also when the bet changes', async () => {
  const client = await machineClient(125);
  await client.open();
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '4' }];
  const won = { id: 1, currentProgress: 1, progressiveSize: 1, coinsPrizePool: 500, checkpoints };
  const [mini] = client.slot().scope.resolve(IJackpotItemsPanel).items as PooledJackpotPanelItem[];
  await client.playSpins([{ winAmount: 1300, progressiveStates: [won] }]);
  expect(client.seen('popup')).toContain('popup Slot125JackpotPopup');
  expect([mini!.prevValue < 800, mini!.curValue]).toEqual([true, 800]);
  client.slot().betManager.setClosestBet(20);
  await client.wait(100);
  expect(mini!.curValue).toBe(4 * client.slot().betManager.totalFeatureValue);
});

test('a pot falls only when it is won, and first shows what it pays', async () => {
  const client = await machineClient(125);
  await client.open();
  const panel = client.slot().scope.resolve(Slot125JackpotPanelComponent);
  const shown = () => [0, 1, 2, 3].map((id) => panel.shownAmount(id));
  const poolsOf = (coinsPrizePool: number) => [1, 2, 3, 4].map((id) => ({ id, coinsPrizePool }));
  await client.playSpins([{ progressiveStates: poolsOf(300) }]);
  await client.wait(31_000);
  const full = shown();
  await client.playSpins((game) => [scatterWin(game, 1), {}]);
  expect(shown(), 'after free spins').toEqual(full);
  const { betManager } = client.slot();
  const bet = betManager.featureValue;
  for (const value of [20, bet]) betManager.setClosestBet(value);
  expect(shown(), 'after another bet').toEqual(full);

  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '4' }];
  const won = { id: 1, currentProgress: 1, progressiveSize: 1, coinsPrizePool: 350, checkpoints };
  const [mini] = client.slot().scope.resolve(IJackpotItemsPanel).items;
  const sign = vi.spyOn(mini!, 'updateWinAmount');
  await client.playSpins([{ winAmount: 1150, progressiveStates: [won, ...poolsOf(350).slice(1)] }]);
  expect(sign).toHaveBeenCalledWith(1150);
  expect(shown()[0]).toBeLessThan(full[0]!);
  for (const id of [1, 2, 3]) expect(shown()[id], `pot ${id}`).toBeGreaterThanOrEqual(full[id]!);
});
