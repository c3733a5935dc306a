import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { builtFileAsync } from './builtShell';
import { nodePhone } from './nodePhone';

/** What the client names but never reaches on a phone, and why not. */
const unreached: Readonly<Record<string, string>> = {
  fetch: 'requests go through the request object where it is missing',
  AbortController: 'only for fetch',
  WebSocket: 'pushes come by long polling where it is missing',
  crypto: 'ids are made without it where it is missing',
  Worker: 'only hidden desktop pages take their frames from one',
  history: 'the shell tells of the back button itself',
  Image: 'the shell loads the pictures',
  Audio: 'the shell loads the sounds',
  FontFace: 'the shell loads the fonts',
  Request: 'only the platform of the headless tests',
};

/** The global names that a script uses beside those of the language. */
function globalsOf(script: string): Set<string> {
  const folder = mkdtempSync(join(tmpdir(), 'globals-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  writeFileSync(join(folder, 'script.js'), script);
  const options = { cwd: folder, encoding: 'utf8', maxBuffer: 2 ** 28 } as const;
  const { stdout } = spawnSync(
    resolve('node_modules/.bin/oxlint'),
    '-A all -D no-undef -f unix script.js'.split(' '),
    options,
  );
  return new Set([...stdout.matchAll(/'([\w$]+)' is not defined/g)].map(([, name]) => name!));
}

// The tests of the start find what is missing on the way to the lobby; this one looks at all the code.
it.each(['preloader', 'native-glue', 'client'])(
  '%s names nothing of the browser that a phone lacks',
  async (name) => {
    const used = globalsOf((await builtFileAsync(`public/client/${name}.js`))!);
    const { scope } = await nodePhone();
    expect(used).toContain('document');
    expect([...used].filter((one) => !(one in scope) && !(one in unreached))).toEqual([]);
  },
  120_000,
);
