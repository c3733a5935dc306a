import { afterEach, expect, test, vi } from 'vitest';
import { StandInThread } from './StandInThread';

afterEach(() => vi.unstubAllEnvs());

test('after a fault has ended its thread, the stand-in of npm run dev starts anew when it is asked', async () => {
  vi.stubEnv('STANDIN_ACCOUNTS', '');
  const standIn = new StandInThread();
  const statusAsync = async () => (await fetch(`http://127.0.0.1:${await standIn.portAsync()}/standin/`)).status;
  expect(await statusAsync()).toBe(200);
  await (await standIn['running'])?.worker.terminate();
  expect(await statusAsync()).toBe(200);
  standIn.end();
  await standIn['ended'];
});
