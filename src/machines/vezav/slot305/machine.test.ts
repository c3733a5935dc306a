import { expect, test, vi } from 'vitest';
import { losingRows, lineWin, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { Slot317TotalWinAnimator } from '../common/bonusReel/bonusReel';
import { BigIconReplaceRule } from '../common/reSpins/colored/icons';

testMachine(305);

// The total bet is 200, and the pots of the two jackpots are 800 and 2,000.
test.each([
  { what: 'small icons', icon: 17, mode: 0, color: 'green', coins: 160 },
  { what: 'giant icons', icon: 21, mode: 1, color: 'red', coins: 400 },
])('re-spins with $what pay the coins, and then the jackpots from the lowest', async (kind) => {
  const { icon, mode, color, coins } = kind;
  using total = vi.spyOn(Slot317TotalWinAnimator.prototype, 'updateTotalWin');
  const client = await playMachine(305, (game) => {
    const viewReels = losingRows(game).with(0, [25, icon, icon, icon, icon]);
    viewReels[1]![3] = 24;
    const result = { viewReels, reSpinModeId: mode, stickyIndexes: [0, 1, 2, 3, 4, 8] };
    return [
      { ...result, reSpinCount: 1 },
      { ...result, winAmount: coins + 2800 },
    ];
  });

  expect(total.mock.calls.flat()).toEqual([coins, coins + 800, coins + 2800]);
  expect(client.seen(`node icon_${icon}`)).toEqual([`node icon_${icon} ${color}`, `node icon_${icon} win`]);
  expect(client.seen('popup', 'win').slice(-4)).toEqual([
    'popup QueuedJackpotPopup',
    'popup QueuedJackpotPopup',
    'popup ReSpinsEndPopupView',
    `win ${coins + 2800}`,
  ]);
  client.expectInOrder();
});

test('the popup alone tells what the last free spin has won', async () => {
  const client = await playMachine(305, (game) => [scatterWin(game, 2), lineWin(game, 40), lineWin(game, 60)]);
  expect(client.seen('win', 'popup FreeSpinsEndMessage')).toEqual([
    'win 100',
    'win 40',
    'popup FreeSpinsEndMessage 100',
  ]);
  client.expectInOrder();
});

test('the footer counts free spins down, and shows the factor of the one that runs', async () => {
  const client = await machineClient(305);
  await client.open();
  const won = { ...lineWin(client.rules, 40), increasingFreeSpinMultiplier: 1 };
  const later = { increasingFreeSpinMultiplier: 1 };
  const end = client.load([scatterWin(client.rules, 3), won, later, later]);
  const shown: string[] = [];
  const watchUntil = (answer: number) =>
    client.playUntil(() => {
      const { text } = client.slot().gameEnvironment.footer.slotFooter!.freeSpinsText;
      if (shown.at(-1) !== text) shown.push(text);
      return client.answers() === answer;
    }, 'the free spins did not go on');
  await client.spin();
  await watchUntil(end - 1);
  await client.start();
  await watchUntil(end);
  expect(shown.slice(1)).toEqual(['2', '2  x2', '1  x2', '0  x2']);
});

test('big icons become the small ones at their place', () => {
  const rule = new BigIconReplaceRule([20, 21], [2, 3]);
  expect([20, 21].map((icon) => rule.getReplacedIcon(icon))).toEqual([2, 3]);
  expect(rule.isReplaceableIcon(5)).toBe(false);
});

test('sticky icons come near the mega jackpot, and its share is celebrated and paid once', async () => {
  const client = await machineClient(305);
  await client.open();
  const sticky = (count: number) => {
    const cells = Array.from({ length: 15 }, (_, cell) => (cell < count ? 16 : 3 + (cell % 7)));
    const viewReels = [0, 5, 10].map((first) => cells.slice(first, first + 5));
    return { viewReels, stickyIndexes: [...Array(count).keys()] };
  };
  const features = [{ triggerType: 'COMMUNAL_JACKPOT_BONUS', values: [{ winAmount: 900 }] }];
  const end = client.load([
    { ...sticky(6), reSpinCount: 3 },
    { ...sticky(6), reSpinCount: 2 },
    { ...sticky(7), reSpinCount: 3 },
    { ...sticky(10), reSpinCount: 0, winAmount: 1100, features },
  ]);
  await client.spin();
  const coins = client.player.coins;
  await client.playUntil(() => client.answers() === end - 2, 'the re-spins did not start');
  await client.open();
  expect(client.player.coins).toBe(coins + 1100);
  expect(client.seen('node social_jackpot anticipation', 'node social_jackpot win')).toEqual([
    'node social_jackpot anticipation',
    'node social_jackpot win',
  ]);
  client.expectInOrder();
});
