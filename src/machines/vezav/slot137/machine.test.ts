import { expect, test } from 'vitest';
import { isShown } from '#shell/uitest/sceneGeometry';
import { shownIcons } from '#test/machines/MachineWatcher';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { slot137Icons as icons } from './icons';
import { Slot137JackpotComponent, type Slot137JackpotItem } from './Slot137JackpotComponent';

testMachine(137);

const stickyIndexes = [0, 1, 5, 6, 8, 14];
// prettier-ignore
const coins = [[16, 17, 3, 4, 5], [16, 18, 6, 16, 7], [8, 9, 3, 4, 19]];

test('coins stay in their frames while each other cell spins by itself, also after a reload', async () => {
  const client = await machineClient(137);
  await client.open();
  const engines = () => client.slot().gameEnvironment.reelEngines;
  const framed = () =>
    engines().flatMap((engine, index) =>
      engine.active
        ? Array.from({ length: 15 }, (_, cell) => [cell % 5, Math.floor(cell / 5)] as const).flatMap(([reel, line]) =>
            StickyWildEntityManager.isEntityExist(engine, reel, line, icons.frame)
              ? [5 * (line + index - 1) + reel]
              : [],
          )
        : [],
    );
  client.load([
    { viewReels: coins, stickyIndexes, reSpinCount: 2 },
    { viewReels: coins, stickyIndexes, reSpinCount: 1 },
    {
      viewReels: coins.map((row) => row.map((icon) => (icon < 10 ? icons.empty : icon))),
      stickyIndexes,
      winAmount: 900,
      winLines: [{ lineIndex: 0, iconsIndexes: stickyIndexes, winAmount: 900 }],
    },
    {},
  ]);
  await client.spin();
  const opened = client.answers();
  await client.playUntil(() => client.answers() > opened, 'the first re-spin did not come');
  for (const reloads of [false, true]) {
    if (reloads) await client.start();
    await client.playUntil(() => engines()[1]!.isSpinning, 'the rows did not spin');
    expect(engines().map(({ active }) => active)).toEqual([false, true, true, true, false]);
    expect(framed().sort((one, other) => one - other)).toEqual(stickyIndexes);
  }
  await client.rest();
  await client.open();
  expect(shownIcons(client.slot()).flat(2), 'the empty cells of the re-spins').not.toContain(icons.empty);
  await client.spin();
  expect(framed()).toEqual([]);
});

test('a higher bet opens the mega pot, and is heard once', async () => {
  const client = await machineClient(137);
  await client.open();
  const { betManager } = client.slot().gameEnvironment;
  const lock = client.slot().scope.resolve(Slot137JackpotComponent)['nodes'].locked_bet_txt;
  expect(isShown(lock)).toBe(true);
  for (const bet of [1000, 500, 10]) {
    betManager.setClosestBet(bet);
    await client.wait(1000);
    expect(isShown(lock), `the lock at ${bet}`).toBe(bet === 10);
  }
  expect(client.seen('node jackpot_locked', 'sound unlock_mega_jackpot')).toEqual([
    'node jackpot_locked locked',
    'sound unlock_mega_jackpot',
    'node jackpot_locked unlocked',
    'node jackpot_locked locked',
  ]);
});

test.each<{ what: string; keeps: boolean; item: Partial<Slot137JackpotItem>; shows: [from: number, to: number] }>([
  { what: 'a pot that grew little', keeps: true, item: { prevValue: 5150 }, shows: [5150, 5200] },
  { what: 'a pot that grew much', keeps: true, item: { prevValue: 100 }, shows: [5100, 5200] },
  {
    what: 'a pot that the spin before has won',
    keeps: true,
    item: { prevValue: 5150, isAfterWin: true },
    shows: [5100, 5200],
  },
  { what: 'a pot that was just won', keeps: false, item: { isWin: true }, shows: [4900, 5000] },
])('$what counts from the right amount', async ({ keeps, item: state, shows }) => {
  const client = await machineClient(137);
  await client.open();
  const panel = client.slot().scope.resolve(Slot137JackpotComponent);
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '25' }];
  await client.playSpins([{ progressiveStates: [{ id: 3, coinsPrizePool: 200, checkpoints }] }]);
  const item = Object.assign(panel['items'][2]!, state);
  panel.updateJackpots(keeps);
  expect([item.prevValue, item.curValue]).toEqual(shows);
});
