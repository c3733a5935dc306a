import { expect, test, vi } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { Slot317TotalWinAnimator } from '../common/bonusReel/bonusReel';

testMachine(317);

// The total bet is 200. These coins are worth 400 together, the mini jackpot 800 and the minor one 2,000.
// prettier-ignore
const viewReels = [[16, 16, 16, 16, 11], [16, 16, 19, 11, 11], [11, 11, 11, 11, 11]];
const stickyIndexes = [0, 1, 2, 3, 5, 6, 7];
const withMini = { viewReels: viewReels.with(2, [24, 11, 11, 11, 11]), stickyIndexes: [...stickyIndexes, 10] };

test.each([
  { what: 'no bonus reel', totals: [400] },
  { what: 'a multiplier, before a jackpot and coins', bonus: [27, 24, 29], totals: [800] },
  {
    what: 'a multiplier, which leaves a sticky jackpot as it is',
    bonus: [11, 28, 11],
    field: withMini,
    totals: [800, 2000],
    jackpots: 1,
  },
  { what: 'two jackpots, before coins', bonus: [25, 29, 24], totals: [400, 2400, 3200], jackpots: 2 },
  { what: 'coins, before the sticky win', bonus: [29, 30, 11], totals: [600, 1000] },
  { what: 'an empty bonus reel', bonus: [11, 11, 11], totals: [], winAmount: 400 },
])('re-spins with $what', async ({ bonus, field, totals, jackpots = 0, winAmount = totals.at(-1) }) => {
  using update = vi.spyOn(Slot317TotalWinAnimator.prototype, 'updateTotalWin');
  const features = bonus ? [{ triggerType: 'BONUS_REEL', values: bonus }] : [];
  const client = await playMachine(317, [
    { viewReels, stickyIndexes, reSpinCount: 1 },
    { viewReels, stickyIndexes, ...field, features, winAmount },
  ]);

  expect(update.mock.calls.flat()).toEqual(totals);
  expect(client.seen('popup', 'win').slice(-2 - jackpots)).toEqual([
    ...Array(jackpots).fill('popup QueuedJackpotPopup'),
    'popup ReSpinsEndPopupView',
    `win ${winAmount}`,
  ]);
  const bonusReel = client.slot().gameEnvironment.reelEngines[2]!;
  if (bonus) expect([0, 1, 2].map((line) => bonusReel.getStopedIconIndex(0, line))).toEqual(bonus);
  client.expectInOrder();
});

test('two scatters hold their reels for one re-spin without popups, and the next spin starts all', async () => {
  // prettier-ignore
  const held = { viewReels: [[3, 1, 5, 6, 7], [4, 8, 9, 1, 3], [5, 6, 7, 8, 9]], reSpinModeId: 1 };
  const client = await machineClient(317);
  await client.open();
  const { reelEngine, anticipatorActivator } = client.slot().gameEnvironment;
  using start = vi.spyOn(reelEngine, 'start');
  using glow = vi.spyOn(anticipatorActivator[0]!, 'start');
  await client.playSpins([{ ...held, reSpinCount: 1, stickyIndexes: [1, 8] }, held, {}]);

  expect(start.mock.calls.map(([reel]) => reel).join('')).toBe('01234' + '024' + '01234');
  expect(
    glow.mock.calls.map(([reel]) => reel),
    'the last reel may bring the third, in both spins',
  ).toEqual([4, 4]);
  expect(client.seen('popup')).toEqual([]);
  client.expectInOrder();
});
