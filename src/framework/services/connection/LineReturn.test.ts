import { expect, onTestFinished, test, vi } from 'vitest';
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
