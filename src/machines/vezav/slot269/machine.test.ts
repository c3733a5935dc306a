import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { StickyChipsController } from './StickyChipsController';

testMachine(269);

// The total bet is 200, so each of these chips is worth 100.
// prettier-ignore
const started = {
  viewReels: [[18, 18, 11, 11, 11], [18, 18, 11, 11, 11], [18, 18, 11, 11, 11]],
  stickyIndexes: [0, 1, 5, 6, 10, 11],
  reSpinCount: 2,
};

test('fireworks multiply the chips around them in turn, spare jackpots and leave their cells', async () => {
  // prettier-ignore
  const fireworks = {
    viewReels: [[18, 18, 29, 11, 11], [18, 18, 28, 21, 11], [18, 18, 27, 11, 11]],
    stickyIndexes: [...started.stickyIndexes, 2, 7, 8, 12],
    reSpinCount: 1,
  };
  // A chip lands where a firework was.
  // prettier-ignore
  const last = {
    viewReels: [[18, 18, 11, 11, 11], [18, 18, 18, 21, 11], [18, 18, 11, 11, 11]],
    stickyIndexes: [...started.stickyIndexes, 7, 8],
    winAmount: 2700,
  };
  const client = await playMachine(269, [started, fireworks, last]);

  const { storedIcons } = client.slot().scope.resolve(StickyChipsController);
  expect(Object.fromEntries(storedIcons)).toEqual({ 0: 100, 1: 600, 5: 100, 6: 600, 7: 100, 8: 0, 10: 100, 11: 200 });
  expect(client.seen('state GoodFortune', 'popup', 'win')).toEqual([
    'popup StartSlotPopup',
    'state GoodFortune',
    'popup ReSpinsStartPopupView',
    'popup ReSpinsFinishPopup',
    'win 2700',
  ]);
  client.expectInOrder();
});

test('chips that were multiplied come back with their values when the machine is opened again', async () => {
  const client = await machineClient(269);
  await client.open();
  const features = [{ triggerType: 'CHIP_VALUES', values: [{ position: 6, value: 900 }] }];
  const end = client.load([started, { ...started, features }, {}]);
  await client.spin();
  await client.playUntil(() => client.answers() >= end - 1, 'the re-spin did not come');
  await client.start();
  const { storedIcons } = client.slot().scope.resolve(StickyChipsController);
  expect(Object.fromEntries(storedIcons)).toEqual({ 0: 100, 1: 100, 5: 100, 6: 900, 10: 100, 11: 100 });
});
