import { execFile } from 'node:child_process';
import { expect, test } from 'vitest';

const fails = !!process.env.FAILS_FOR_TEST;

test.runIf(fails)('fails', () => {
  console.error(new Error('logged'));
  throw new Error('thrown');
});
test.skipIf(fails)('a failure shows its line in the source, and so does the log', async () => {
  const values = ['node_modules/vitest/vitest.mjs', 'run', '--project', 'headless', 'tools/sourceLines.test.ts'];
  const env = { ...process.env, FAILS_FOR_TEST: '1', NO_COLOR: '1' };
  const output = await new Promise<string>((done) =>
    execFile(process.execPath, values, { env }, (_error, out, errors) => done(out + errors)),
  );
  expect(output).toMatch(/Error: logged\n +at .*tools\/sourceLines\.test\.ts:7:17/);
  expect(output).toContain(' tools/sourceLines.test.ts:8:9\n');
  expect(output).toContain("|   throw new Error('thrown');");
});
