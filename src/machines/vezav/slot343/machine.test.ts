import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ControlNode } from '#engine/nodes/ControlNode';
import { lineWin, scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { FooterEventsBetIncreasePressed } from '../../framework/screen/footer/footerMessages';
import { Slot343SizeSelectionPopup, SpinProgressBarComponent } from './honeyBar';

testMachine(343);

test('a full bar starts super free spins, in which the bees shine', async () => {
  const client = await machineClient(343);
  await client.open();
  client.player.setNextOutcome('slotRule', 'honeyBar');
  await client.playSpins(1);
  expect(client.seen('popup Slot343SuperFreeSpinsStartPopup', 'node icon_12')).toEqual([
    'popup Slot343SuperFreeSpinsStartPopup',
    'node icon_12 collect',
    'node icon_12 default',
  ]);
  client.expectInOrder();
});

test('an empty bar has the length that was chosen last, also beside one that has begun', async () => {
  const client = await machineClient(343);
  await client.open();
  const { featureValue } = client.slot().betManager;
  client.seat.states.honeyBar = { sizeKey: 2, trails: { [featureValue]: { bees: 2, size: 4 } } };
  await client.open();
  const bar = client.slot().gameEnvironment.slotScene.findByIdAs(ControlNode, 'spin_progress')!;
  expect(bar.isInState('size_0')).toBe(true);
  client.scope.resolve(IEventAggregator).sendMessage(new FooterEventsBetIncreasePressed());
  expect(bar.isInState('size_2')).toBe(true);
  client.expectInOrder();
});

test('the length of the bar can be chosen while it is empty, and lasts over a reload', async () => {
  const client = await machineClient(343, {
    onPopup(popup) {
      if (popup instanceof Slot343SizeSelectionPopup) popup.close(2);
      return popup instanceof Slot343SizeSelectionPopup;
    },
  });
  const node = (id: string) => client.slot().gameEnvironment.slotScene.findByIdAs(ControlNode, id)!;
  const choose = async () => {
    await client.slot().scope.resolve(SpinProgressBarComponent).onPopupSelectionButtonClicked();
  };
  await client.open();
  expect(node('spin_progress').isInState('size_1')).toBe(true);
  const chosen = choose();
  await client.rest();
  await chosen;
  await client.open();
  expect(node('spin_progress').isInState('size_2')).toBe(true);

  const values = [{ betValue: client.slot().betManager.featureValue, value: 2, size: 8 }];
  await client.playSpins([{ features: [{ triggerType: 'PROGRESS_BY_BET', values }] }]);
  const lit = Array.from({ length: 8 }, (_, index) => node(`item_2_${index}`).isInState('win'));
  expect(lit).toEqual([true, true, false, false, false, false, false, false]);
  await choose();
  expect(client.seen('popup Slot343SizeSelectionPopup')).toHaveLength(1);
  client.expectInOrder();
});

test('the total of free spins never falls back when one of them has won a pot', async () => {
  const client = await machineClient(343);
  await client.open();
  const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '10' }];
  const progressiveStates = [{ id: 1, coinsPrizePool: 2000, checkpoints }];
  const end = client.load((game) => [
    scatterWin(game, 2),
    { ...lineWin(game, 40), winAmount: 2040, progressiveStates },
    {},
  ]);
  await client.spin();
  const { footer } = client.slot();
  const totals: number[] = [];
  await client.playUntil(() => {
    if (footer.isFreeSpins) totals.push(Number(footer.winText!.text.replace(',', '')));
    return client.answers() === end;
  }, 'the free spins did not end');
  expect(totals).toEqual(totals.toSorted((one, other) => one - other));
  expect(totals.at(-1)).toBe(2040);
});
