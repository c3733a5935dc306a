import { expect, onTestFinished, test, vi } from 'vitest';
import { MINUTE } from '#core/dates';
import { delay } from '#core/tasks/tasks';
import { LineReturn } from './LineReturn';
import { NetworkStatusMonitor } from './NetworkStatusMonitor';

test('what a lost line kept back is read again also when the line was lost and came back during the reading', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const network = new NetworkStatusMonitor();
  let reads = 0;
  const reading = new LineReturn(network, network, 'Could not read it', async () => {
    reads++;
    await delay(8000);
  });
  for (const isConnected of [false, true, false, true]) {
    network.setConnected(isConnected);
    await vi.advanceTimersByTimeAsync(2000);
  }
  expect(reads).toBe(1);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reads).toBe(2);
  reading.dispose();
  network.dispose();
});

test.each([
  ['as soon each time, when the line is lost now and then', 2 * MINUTE, 8],
  ['ever more rarely, when it seems to return all the time', 1500, 3],
])('what a lost line kept back is read again %s', async (_when, distance, expected) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const network = new NetworkStatusMonitor();
  let reads = 0;
  const reading = new LineReturn(network, network, 'Could not read it', async () => {
    reads++;
  });
  for (let returns = 0; returns < 8; returns++) {
    await vi.advanceTimersByTimeAsync(distance - 1500);
    for (const isConnected of [false, true]) network.setConnected(isConnected);
    await vi.advanceTimersByTimeAsync(1500);
  }
  expect(reads).toBe(expected);
  reading.dispose();
  network.dispose();
});
