import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot242StickyIconComponent } from './pigs';

testMachine(242);

test('a bank pig collects what the others hold, and an icon adds a re-spin, also after a reload', async () => {
  // The total bet is 200, and each of the six copper pigs is worth 40.
  // prettier-ignore
  const viewReels = [[16, 16, 16, 11, 11], [16, 16, 16, 11, 11], [11, 11, 11, 11, 11]];
  const held = { viewReels, stickyIndexes: [0, 1, 2, 5, 6, 7] };
  const withBank = {
    viewReels: viewReels.with(2, [11, 11, 23, 12, 11]),
    stickyIndexes: [...held.stickyIndexes, 12],
    features: [{ triggerType: 'DYNAMIC_ICON', values: [{ id: 23, position: 12, value: 1.2 }] }],
  };
  const client = await machineClient(242);
  await client.open();
  const end = client.load([
    { ...held, reSpinCount: 2 },
    { ...withBank, reSpinCount: 2 },
    { ...withBank, reSpinCount: 1 },
    { ...withBank, collapsingWinAmount: 480, winAmount: 480 },
  ]);
  const look = () => {
    const { scope, gameEnvironment } = client.slot();
    const textOf = (id: string) => gameEnvironment.slotScene.findByIdAs(TextRendererNode, id)!.text;
    const prices = scope.resolve(Slot242StickyIconComponent).stickedIcons.map(({ price }) => price);
    return { prices, copper: textOf('copper_pig_txt'), red: textOf('red_pig_txt') };
  };
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the re-spins did not go on');
  const collected = { prices: [40, 40, 40, 40, 40, 40, 240], copper: '240', red: '240' };
  expect(look()).toEqual(collected);
  expect(client.seen('sound respin_box_enter', 'sound bank_pig_win')).toContain('sound bank_pig_win');

  await client.start();
  await client.playUntil(() => client.answers() === end, 'the last re-spin did not come');
  expect(look()).toEqual(collected);
  await client.rest();
  expect(look()).toEqual({ prices: [], copper: '0', red: '0' });
  const covers = client.slot().gameEnvironment.slotScene.findByIdAs(ContainerNode, 'sticky_holder')!;
  const prices = covers.findAllById(TextRendererNode, 'coin_txt').map(({ text }) => text);
  expect(new Set(prices), 'the bank pig on the regular reels').toEqual(new Set(['240']));
  expect(client.seen('win').at(-1)).toBe('win 480');
  client.expectInOrder();
});

test('thirteen pigs win the super jackpot, which is told and paid once', async () => {
  const client = await machineClient(242);
  await client.open();
  const filled = (count: number) => ({
    viewReels: [0, 1, 2].map((row) => [0, 1, 2, 3, 4].map((reel) => (5 * row + reel < count ? 16 : 11))),
    stickyIndexes: [...Array(count).keys()],
  });
  const jackpot = {
    id: 1,
    coinsPrizePool: 10_000,
    checkpoints: [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '50' }],
  };
  await client.playSpins([
    { ...filled(12), reSpinCount: 1 },
    { ...filled(13), collapsingWinAmount: 10_520, winAmount: 10_520, progressiveStates: [jackpot] },
  ]);
  expect(client.seen('popup', 'win')).toEqual([
    'popup ReSpinsStartPopupView',
    'popup Slot242JackpotPopup',
    'popup ReSpinsEndPopupView',
    'win 10520',
  ]);
  client.expectInOrder();
});
