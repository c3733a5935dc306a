import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { Signal } from '#core/signals/Signal';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { CountdownWrapper } from './CountdownWrapper';
import { ThrottledCountdownUpdater } from './ThrottledCountdownUpdater';
import { TimeToFinishTracker } from './TimeToFinishTracker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a countdown reports at once and with each second, completes once, and can be started again by its completion', () => {
  const framePulsate = new Signal<[number]>();
  const countdown = construct(CountdownWrapper, [], stub(IFramePulse, { framePulsate }));
  const heard: unknown[] = [];
  const tick = (left: number) => heard.push(left);
  countdown.initialize(tick, 9000, () => heard.push('replaced'));
  countdown.initialize(tick, new Date(Date.now() + 2500), () =>
    countdown.initialize(tick, 500, () => heard.push('end')),
  );
  for (let frame = 0; frame < 9; frame++) {
    vi.advanceTimersByTime(400);
    framePulsate.emit(400);
  }
  expect([heard, countdown.timeLeft, framePulsate.listenerCount]).toEqual([[9000, 2500, 1700, 900, 500, 'end'], 0, 0]);
});

test('a throttled countdown updates once in each interval and completes once for each run', () => {
  const times = [2500, 2001, 2000, 1500, 1000, 0, -5, 3000, 0];
  const heard: unknown[] = [];
  const updater = new ThrottledCountdownUpdater(
    () => times.shift()!,
    (left) => heard.push(left),
    () => heard.push('end'),
  );
  while (times.length) updater.update();
  expect(heard).toEqual([2500, 2000, 1000, 'end', 3000, 'end']);
});

test('a time from the server runs down to 0', () => {
  const tracker = new TimeToFinishTracker();
  tracker.updateTimeToFinishMs(5000);
  vi.advanceTimersByTime(2000);
  expect([tracker.getTimeToFinish(), tracker.finishedUp]).toEqual([3000, false]);
  vi.advanceTimersByTime(4000);
  expect([tracker.getTimeToFinish(), tracker.finishedUp]).toEqual([0, true]);
});
