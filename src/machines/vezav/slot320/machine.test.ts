import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { ControlNode } from '#engine/nodes/ControlNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import * as kit from '../../kit';
import { Slot320ReelMovementSpinModifier, Slot320ReelMovementSwitcher, Slot320StartGameModifier } from './reelMovement';
import { jackpotPrizes } from './Slot320Config';

testMachine(320);

test.each([
  { what: 'super re-spins', reSpinModeId: 1, states: ['mode_1', 'respins_double', 'freespins_double'] },
  { what: 'ordinary ones', reSpinModeId: 0, states: ['mode_0', 'respins', 'default'] },
])('the popups of $what say whether all is doubled', async ({ reSpinModeId, states }) => {
  const shown = new Map<object, string>();
  const client = await machineClient(320, {
    onPopup(popup) {
      if (popup.rootNode instanceof ControlNode) shown.set(popup, popup.rootNode.getCurrentStateId()!);
    },
  });
  await client.open();
  shown.clear();
  const prize = { icon: 22, amount: 0, freeSpins: 4, state: 0 };
  const features = [
    { triggerType: 'BONUS_REEL', values: [21, 22, 21] },
    { triggerType: 'BONUS_REEL_PRIZE', values: [prize] },
  ];
  const spins = { scatter: true, freeSpins: 4, totalFreeSpins: 4 };
  await client.playSpins([
    { reSpinCount: 1, reSpinModeId, stickyIndexes: [0] },
    { reSpinModeId, winAmount: 50, features, ...spins },
    ...[3, 2, 1, 0].map((freeSpins) => ({ freeSpins, currentFreeSpins: 4 - freeSpins, totalFreeSpins: 4 })),
  ]);
  expect([...shown.values()].slice(0, 3)).toEqual(states);
});

test('the win of a series is counted before the free spins of the bonus reel are announced', async () => {
  const boxes: number[] = [];
  const client = await machineClient(320, {
    onPopup({ constructor }) {
      if (constructor.name === 'Slot320FreeSpinsPopupView') boxes.push(client.slot().footer.winCounter.currentTotalWin);
    },
  });
  await client.open();
  const features = [
    { triggerType: 'BONUS_REEL', values: [21, 22, 21] },
    { triggerType: 'BONUS_REEL_PRIZE', values: [{ icon: 22, amount: 0, freeSpins: 1, state: 0 }] },
  ];
  await client.playSpins([
    { reSpinCount: 1, stickyIndexes: [0] },
    { winAmount: 50, features, scatter: true, freeSpins: 1, totalFreeSpins: 1 },
    { currentFreeSpins: 1, totalFreeSpins: 1 },
  ]);
  expect(boxes[0]).toBe(50);
});

test('a pot that the bonus reel wins stays until its popup has told of it', async () => {
  const signs = new Set<number>();
  const client = await machineClient(320, {
    onPopup(popup) {
      if (popup instanceof kit.JackpotWonPopup) signs.add(mini());
    },
  });
  const mini = () => client.slot().scope.resolve(kit.IJackpotPanelDataProvider).items[0]!.winAmount;
  await client.open();
  const paid = mini();
  const features = [
    { triggerType: 'BONUS_REEL', values: [21, 23, 21] },
    { triggerType: 'BONUS_REEL_PRIZE', values: [{ icon: jackpotPrizes[0], amount: paid, freeSpins: 0, state: 0 }] },
    { triggerType: 'JACKPOT', values: [{ multipliers: [1, 8, 20, 80, 2] }] },
  ];
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '3' }];
  const progressiveStates = [{ id: 1, coinsPrizePool: paid, checkpoints }];
  await client.playSpins([
    { reSpinCount: 1, stickyIndexes: [0] },
    { winAmount: paid, features, progressiveStates },
  ]);
  expect([...signs]).toEqual([paid]);
  expect(mini()).toBe(client.slot().betManager.totalFeatureValue);
});

test('the answer first has the reels as they were before they moved, and then those that count', () => {
  const rows = [
    [3, 4],
    [5, 6],
  ];
  const movedPositions = [
    { sourcePosition: 1, destinationPosition: 1 },
    { sourcePosition: 0, destinationPosition: 2 },
  ];
  const values = [{ originalReelsWithoutModifications: rows, movedPositions }];
  const counting = [
    [7, 8],
    [9, 2],
  ];
  const response = Object.assign(new kit.SpinResponse(), {
    viewReels: counting,
    features: [{ triggerType: 'REEL_MOVEMENT', values }],
  });
  new Slot320ReelMovementSpinModifier().modify(response);
  expect(response.viewReels).toEqual(kit.toReels(rows));
  const [movement] = kit.SpinResponseFeatureExtensions.getReelMovementFeature(response);
  expect(movement!.movedPositions.map(({ destinationPosition }) => destinationPosition)).toEqual([2, 2]);
  construct(Slot320ReelMovementSwitcher, [], stub(kit.IResponseProvider, { current: response })).switch();
  expect(response.viewReels).toEqual(counting);
});

test.each([
  [
    'as the server sends them',
    [
      [5, 6],
      [3, 4],
    ],
  ],
  [
    'of the last spin, where it sends none',
    [
      [3, 4],
      [5, 6],
    ],
  ],
])('the machine opens upright with the initial reels %s', (_, initialReels) => {
  const modifier = construct(Slot320StartGameModifier, [], stub(kit.ISpinMappingModifier, { modify() {} }));
  const spinResponse = Object.assign(new kit.SpinResponse(), {
    viewReels: [
      [3, 5],
      [4, 6],
    ],
  });
  const startGame = Object.assign(new kit.StartGameResponse(), { spinResponse, initialReels });
  modifier.modify(startGame);
  expect(startGame.initialReels).toEqual([
    [3, 4],
    [5, 6],
  ]);
});
