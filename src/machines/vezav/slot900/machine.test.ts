import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { playMachine, type Tape } from '#test/playMachine';

testMachine(900);

// prettier-ignore
const demoTape: Tape = [
  { viewReels: [[3, 4, 5, 6, 7], [4, 6, 8, 7, 5], [5, 7, 9, 4, 8]] },
  { viewReels: [[5, 6, 8, 7, 4], [3, 3, 3, 9, 5], [4, 7, 6, 8, 9]], winAmount: 50,
    winLines: [{ lineIndex: 1, iconsIndexes: [5, 6, 7], winAmount: 50 }] },
  { viewReels: [[1, 4, 5, 6, 1], [4, 6, 1, 7, 5], [5, 7, 9, 4, 8]], winAmount: 100, scatter: true, freeSpins: 2, totalFreeSpins: 2,
    winLines: [{ lineIndex: 0, iconsIndexes: [0, 7, 4], winAmount: 100, isScatter: true }] },
  { viewReels: [[5, 6, 8, 7, 4], [4, 4, 4, 9, 5], [3, 7, 6, 8, 9]], winAmount: 40,
    winLines: [{ lineIndex: 1, iconsIndexes: [5, 6, 7], winAmount: 40 }] },
  { viewReels: [[3, 4, 5, 6, 7], [4, 6, 8, 7, 5], [5, 7, 9, 4, 8]] },
  { viewReels: [[5, 6, 8, 7, 4], [2, 2, 2, 2, 2], [4, 7, 6, 8, 9]], winAmount: 25_000, winType: 'SuperWin',
    winLines: [{ lineIndex: 1, iconsIndexes: [5, 6, 7, 8, 9], winAmount: 25_000 }],
    progressiveStates: [{ id: 4, coinsPrizePool: 25_000, checkpoints: [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '500' }] }] },
];

test('each bet is taken at the press, and each win is credited when the player has seen it', async () => {
  const { seen, player } = await playMachine(900, demoTape);
  const start = player.coins - 24_990;
  const coins = (change: number) => `coins ${start + change}`;
  expect(seen('popup', 'coins')).toEqual([
    coins(-50),
    coins(-100),
    coins(-50),
    coins(-100),
    coins(0),
    'popup FreeSpinsStartMessage 2',
    'popup FreeSpinsPopup',
    'popup FreeSpinsEndMessage 40',
    'popup FreeSpinsPopup',
    coins(40),
    coins(-10),
    coins(24_990),
    'popup SuperWinPopup',
  ]);
});
