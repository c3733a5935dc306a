import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { construct, stub } from '#core/di/testing';
import { recordLog } from '#core/logging/testing';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { headlessGame } from '#test/headlessGame';
import { machineClient } from '#test/playMachine';
import { Checkpoint, ProgressiveState } from '../../core/answers/SpinResponse';
import { FooterEventsStopPressed } from '../../screen/footer/footerMessages';
import { RangeStateDetector } from '../progress/progressRecords';
import { RandomFeatureQueue } from '../randomFeatures/RandomFeaturePanel';
import { JackpotWinData } from './jackpotRecords';
import { ProgressiveMultipliers } from './jackpotRules';
import { PrizeCountUpAnimator } from './panelViews';
import { IQueuedJackpotPopupController, JackpotPopupDataQueue, JackpotPopupProcessor } from './popupQueue';

test('a popup that fails without taking its entry neither repeats nor holds the others back', async () => {
  using _ = recordLog();
  const queue = new JackpotPopupDataQueue();
  for (const id of [0, 1, 2]) queue.put(new JackpotWinData(id));
  const shown: number[] = [];
  const showPopupAsync = async () => {
    if (queue.peek()!.jackpotId === 1) throw new Error('no scene');
    shown.push(queue.get()!.jackpotId);
  };
  const processor = construct(
    JackpotPopupProcessor,
    [],
    stub(IQueuedJackpotPopupController, { showPopupAsync }),
    stub(JackpotPopupDataQueue, queue),
  );
  await processor.processAllJackpotPopupsAsync(new CancellationTokenSource().token);
  expect([shown, queue.peek()]).toEqual([[0, 2], undefined]);
});

test.each([false, true])(
  'a jackpot is won with its popup, also when the reels are stopped early: %s',
  async (stops) => {
    const client = await machineClient(290);
    await client.open();
    const checkpoints = [{ winType: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE', value: '100' }];
    client.load([{ winAmount: 20_000, progressiveStates: [{ id: 1, coinsPrizePool: 20_000, checkpoints }] }]);
    await client.spin();
    if (stops) client.scope.resolve(IEventAggregator).sendMessage(new FooterEventsStopPressed());
    await client.rest();
    expect(client.seen('popup', 'win').slice(-2)).toEqual(['popup QueuedJackpotPopup', 'win 20000']);
  },
);

test('multipliers add up over the checkpoints that have a value', () => {
  const checkpoints = ['2', '', '3', '5'].map((value) => Object.assign(new Checkpoint(), { value }));
  expect(new ProgressiveMultipliers(Object.assign(new ProgressiveState(), { checkpoints })).multipliers).toEqual([
    2, 5, 10,
  ]);
});

test('values fall into their ranges', () => {
  const detector = new RangeStateDetector(0, 3, 10);
  expect([-1, 0, 9, 10, 29, 30].map((value) => detector.detectState(value))).toEqual([-1, 1, 1, 2, 3, -1]);
});

test('a queue of features closes its gaps towards the end', () => {
  const queue = new RandomFeatureQueue<string>(4);
  Object.assign(queue.slots, ['a', undefined, 'b']);
  expect(queue.compress().map(({ source, target }) => [source, target])).toEqual([
    [2, 3],
    [0, 2],
  ]);
  expect([queue.slots, queue.itemsStartIndex]).toEqual([[undefined, undefined, 'a', 'b'], 2]);
});

test('prizes count up together in two seconds, as whole amounts', () => {
  const { game, play } = headlessGame();
  const shown = ['', ''];
  const animator = new PrizeCountUpAnimator(game.framePulse);
  animator.processActions();
  for (const [index, to] of [3000, 1001].entries()) {
    animator.addAction({ setText: (text) => (shown[index] = text) }, 0, to);
  }
  animator.processActions();
  play(1000);
  expect(shown).toEqual(['1,500', '501']);
  play(1100);
  expect(shown).toEqual(['3,000', '1,001']);
});
