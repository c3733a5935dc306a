import { resolve } from 'node:path';
import type { Browser } from 'playwright-core';
import { build, preview } from 'vite';
import { launchBrowser } from '#test/launchBrowser';
import type { Contender } from './Contender';
import { screen } from './SceneKit';

export type Library = 'ours' | 'pixi';

const root = resolve('bench/picture');
/** Only an isolated page has a clock that tells microseconds. */
const headers = { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' };
const heapFlags = [
  '--enable-precise-memory-info',
  '--js-flags=--expose-gc --min-semi-space-size=64 --max-semi-space-size=64',
];

/** Builds the page of each library as the client is built, and serves both to one browser. */
export async function servePagesAsync(outDir: string) {
  const config = { configFile: false, logLevel: 'error', root } as const;
  const input = [`${root}/ours.html`, `${root}/pixi.html`];
  await build({
    ...config,
    build: { outDir, emptyOutDir: true, target: 'es2022', rolldownOptions: { input, output: { keepNames: true } } },
  });
  const server = await preview({ ...config, build: { outDir }, preview: { port: 0, host: '127.0.0.1', headers } });
  const browser = await launchBrowser(heapFlags);
  return {
    openAsync: (library: Library) => openAsync(browser, `${server.resolvedUrls!.local[0]}${library}.html`),
    closeAsync: () => Promise.all([browser.close(), server.close()]),
  };
}

/** In a browser context of its own: an empty cache, and a heap that it shares with nobody. */
async function openAsync(browser: Browser, url: string) {
  const page = await browser.newPage({ viewport: screen });
  page.on('pageerror', (error) => console.error(url, error));
  await page.goto(url);
  const contender = await page.evaluateHandle(() => (globalThis as unknown as { contender: Contender }).contender);
  return { page, contender };
}
