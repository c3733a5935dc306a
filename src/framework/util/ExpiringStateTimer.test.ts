import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DAY } from '#core/dates';
import { ExpiringStateTimer } from './ExpiringStateTimer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function started(remainingMillis: number) {
  const timer = new ExpiringStateTimer({ remainingMillis });
  const expired = vi.fn();
  timer.expired.add(expired, timer);
  timer.start();
  return { timer, expired };
}

test.each([1000, 40 * DAY])('a state of %i ms expires at its end, once', (milliseconds) => {
  const { timer, expired } = started(milliseconds);
  timer.start();
  vi.advanceTimersByTime(milliseconds - 1);
  expect(expired).not.toHaveBeenCalled();
  vi.runAllTimers();
  expect(expired.mock.calls).toEqual([[timer.state]]);
});

test.each(['stop', 'dispose'] as const)(
  'a state without time expires only after the start, and not after %s',
  (end) => {
    const { timer, expired } = started(0);
    timer[end]();
    vi.runAllTimers();
    expect(expired).not.toHaveBeenCalled();
  },
);
