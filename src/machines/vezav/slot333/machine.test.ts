import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import * as kit from '../../kit';
import { Slot333FreeSpinsCalculator } from './machine';

testMachine(333);

const answer = (fields: object) => Object.assign(new kit.SpinResponse(), fields);

test.each([
  { what: 'nothing, where one is left', before: 0, count: 1, total: 1, won: 0 },
  { what: 'those that a free spin wins', before: 3, count: 8, total: 10, won: 6 },
  { what: 'those that a bonus wins', before: 3, count: 8, total: 10, isBonus: true, won: 5 },
  { what: 'those that begin a series', before: 3, count: 8, total: 8, won: 5 },
])('counts $what', ({ before, count, total, isBonus = false, won }) => {
  const previous = answer({ freeSpins: { count: before } });
  const current = answer({ freeSpins: { count }, totalFreeSpins: total, isBonus });
  const calculator = construct(Slot333FreeSpinsCalculator, [], stub(kit.IResponseProvider, { current, previous }));
  expect(calculator.getFreeSpinsQuantity()).toBe(won);
});

test('popups tell once how the re-spins change, and all coins are paid by the factor', async () => {
  // prettier-ignore
  const viewReels = [[21, 21, 11], [11, 11, 11], [11, 11, 11], [11, 11, 11], [11, 11, 11], [11, 11, 11]];
  const features = [{ triggerType: 'MULTIPLIER', values: [{ multiplierValue: 3, won: true }] }];
  const changed = { viewReels, stickyIndexes: [0, 1], gameStage: 2, features };
  const client = await machineClient(333);
  await client.open();
  await client.playSpins([3, 5, 4, 1, 0].map((reSpinCount, spin) => ({ ...(spin && changed), reSpinCount })));
  expect(client.seen('popup')).toEqual([
    'popup ReSpinsStartPopupView',
    'popup Slot333MultiplierPopup',
    'popup Slot333PrizesIncreasePopup',
    'popup Slot333RemainingSpinsPopup',
    'popup ReSpinsEndPopupView',
  ]);
  const sum = client.slot().gameEnvironment.slotScene.findByIdAs(TextRendererNode, 'board_txt_0')!;
  expect(sum.text).toBe('120');
});
