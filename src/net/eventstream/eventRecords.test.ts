import { afterEach, expect, test, vi } from 'vitest';
import { recordLog } from '#core/logging/testing';
import { Event } from './Event';
import { Timer } from './Timer';

afterEach(() => void vi.useRealTimers());

test('a field that is given again keeps its place, and the first event its value', () => {
  const first = new Event('spin', Object.entries({ a: 1, b: 2 }));
  expect([...first.with('a', 3).with([['c', 4]]).fields].join(' ')).toBe('a,3 b,2 c,4');
  expect([...first.fields].join(' ')).toBe('a,1 b,2');
});

test('a timer goes on after a failure and ends with its disposal', async () => {
  vi.useFakeTimers({ now: 0 });
  using log = recordLog();
  const runs: number[] = [];
  const run = (state: number[]) => {
    if (state.push(Date.now()) === 1) throw new Error('broken');
  };
  const timer = new Timer(run, runs, 500, 100);
  new Timer(run, runs, 10, 10).dispose();
  await vi.advanceTimersByTimeAsync(750);
  timer.dispose();
  await vi.advanceTimersByTimeAsync(750);
  expect([runs, log.errors.length, vi.getTimerCount()]).toEqual([[500, 600, 700], 1, 0]);
});
