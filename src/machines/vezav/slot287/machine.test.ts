import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import { IEndReSpinPopupDataProvider } from '../../framework/components/reSpins/reSpinsData';
import type { PooledJackpotPanelItem } from '../common/jackpots/pooledJackpots';
import { Slot287StickyIconsProcessor } from './emeralds';
import { Slot287JackpotPopup } from './workers';

testMachine(287);

// The total bet is 200, so a small emerald is worth 40.
const held = (giant: number) => ({
  viewReels: [
    [16, giant, 16, 11, 11],
    [16, giant, 11, 11, 11],
    [11, giant, 11, 11, 11],
  ],
  stickyIndexes: [0, 1, 2, 5, 6, 11],
});

test.each([
  { giant: 24, states: ['green', 'win_2', 'default'] },
  { giant: 25, states: ['black', 'win_3', 'default'] },
])('the giant emerald $giant stays on the second reel and wins at the end', async ({ giant, states }) => {
  const client = await machineClient(287);
  await client.open();
  await client.playSpins([
    { ...held(giant), reSpinCount: 1 },
    { ...held(giant), collapsingWinAmount: 300, winAmount: 300 },
  ]);
  const shown = client.slot().gameEnvironment.iconModel.icon(giant, false)!.findById('price_txt');
  expect((shown as { text?: string }).text, 'what a third of it is worth').toBe(giant === 24 ? '60' : '200');
  expect(client.seen('node respin')).toEqual(states.map((state) => `node respin ${state}`));
  expect(client.seen('win', 'sound giant_emerald')).toEqual(['sound giant_emerald', 'win 300']);
  client.expectInOrder();
});

test('a basket brings the re-spins back, and a pot that stays is told apart from their sum', async () => {
  const withPot = { ...held(24), stickyIndexes: [0, 1, 2, 4, 5, 6, 11] };
  withPot.viewReels = withPot.viewReels.with(0, [16, 24, 16, 11, 27]);
  const withBasket = { ...withPot, viewReels: withPot.viewReels.with(2, [11, 24, 11, 12, 11]) };
  const pot = {
    id: 2,
    currentProgress: 1,
    progressiveSize: 1,
    coinsPrizePool: 500,
    checkpoints: [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '60' }],
  };
  let toldAt: number | undefined;
  const client = await machineClient(287, {
    onPopup: (popup) => {
      if (popup instanceof Slot287JackpotPopup) toldAt ??= potValue();
    },
  });
  const potValue = () =>
    (client.slot().scope.resolve(IJackpotItemsPanel).items as PooledJackpotPanelItem[])[1]!.curValue;
  await client.open();
  const end = client.load([
    { ...held(24), reSpinCount: 2 },
    { ...withBasket, reSpinCount: 2, progressiveStates: [{ ...pot, currentProgress: 0 }] },
    { ...withPot, reSpinCount: 1 },
    { ...withPot, winAmount: 12_800, collapsingWinAmount: 12_800, progressiveStates: [pot] },
  ]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the re-spins did not go on');
  const prices = client
    .slot()
    .scope.resolve(Slot287StickyIconsProcessor)
    .stickedIcons.map(({ price }) => price);
  expect(prices).toEqual([40, 40, 40, 12_500]);
  expect(client.seen('sound bank_win')).toHaveLength(1);
  await client.playUntil(() => client.seen('popup Slot287JackpotPopup').length > 0, 'the pot was not told');
  expect(client.slot().scope.resolve(IEndReSpinPopupDataProvider).getPopupData().winAmount).toBe(12_800);
  await client.rest();
  expect([toldAt, potValue()], 'it begins anew once it is paid').toEqual([12_500, 12_000]);
  expect(client.seen('popup', 'win')).toEqual([
    'popup ReSpinsStartPopupView',
    'popup Slot287JackpotPopup',
    'popup ReSpinsEndPopupView',
    'win 12800',
  ]);
  client.expectInOrder();
});
