import { afterEach, expect, test, vi } from 'vitest';
import { DynamicConfig } from '#core/config/DynamicConfig';
import { recordLog } from '#core/logging/testing';
import { Resource } from '#core/Resource';
import { testServer } from '#test/serverClient';
import { ConfigKeyBuilder } from './ConfigKeyBuilder';
import { ConfigReader, DynamicConfigException, type DynamicConfigOptions } from './ConfigReader';
import { HostCheck } from './HostCheck';
import { KXAssetsVersionResolver } from './KXAssetsVersionResolver';
import { PrefixBuilder } from './Prefix';
import { SegmentChecker } from './Segment';
import { DefaultVersionComparer, Version, WeakVersionComparer } from './versions';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  HostCheck.config = undefined;
});

const served = JSON.stringify({
  'servers(3.0-)': { url: 'new section' },
  servers: { 'web|url': 'web', 'tablet|url': 'tablet', 'url(2.0-2.5)': 'two', 'url%10-19': 'tenth', url: 'plain' },
  'tablet|servers': { 'web|url': 'both' },
});

test.each<[DynamicConfigOptions, string]>([
  [{}, 'plain'],
  [{ seed: 9 }, 'plain'],
  [{ seed: 10 }, 'tenth'],
  [{ seed: 19 }, 'tenth'],
  [{ seed: 20 }, 'plain'],
  [{ seed: 15, applicationVersion: '2.5.0' }, 'two'],
  [{ applicationVersion: '2.5.1' }, 'plain'],
  [{ applicationVersion: '2.5.1', versionComparer: new WeakVersionComparer() }, 'two'],
  [{ applicationVersion: '3' }, 'new section'],
  [{ applicationVersion: '2.1', prefixes: ['web'] }, 'web'],
  [{ prefixes: ['web', 'tablet'] }, 'both'],
])('the client %j reads "%s"', (options, url) => {
  expect(new ConfigReader(options).read(served)).toEqual({ servers: { url } });
});

test.each(['{', '[]', `${'{"a":'.repeat(500)}1${'}'.repeat(500)}`])('a damaged configuration fails clearly', (text) => {
  expect(() => new ConfigReader().read(text)).toThrow(DynamicConfigException);
});

test('a hostile configuration cannot reach the prototypes', () => {
  new ConfigReader().read('{"__proto__":{"a":1},"constructor":{"prototype":{"a":1}}}');
  expect('a' in {}).toBe(false);
});

test('the served configuration leads back to the server that gave it', async () => {
  const text = await (await testServer().fetch('http://game.test/config/dynamic-config.json')).text();
  const config = new DynamicConfig([], new ConfigReader().read(text));
  expect(config.getValue(String, 'servers:api_path')).toBe('http://game.test/api/');
});

test('the first prefix takes the highest bit, and more prefixes outweigh it', () => {
  const table = new PrefixBuilder(['a', 'b', 'c']);
  expect([['a'], ['c'], ['a', 'c'], []].map((names) => table.create(names).hash)).toEqual([4, 1, 5, 0]);
  expect(table.create(['b', 'c']).compareTo(table.create(['a']))).toBeGreaterThan(0);
  expect(table.create(['a']).compareTo(table.create(['b']))).toBeGreaterThan(0);
  const keys = new ConfigKeyBuilder(table);
  expect(String(keys.build('a|x(1-)')!.mergeWithOther(keys.build('c|y(-2.1)%0-4')!))).toBe('[x:y(-2.1)%0-4 : 5]');
});

test('limits of tables, seeds and versions', () => {
  const names = (length: number) => Array.from({ length }, (_, index) => `p${index}`);
  expect(new PrefixBuilder(names(32)).create(['p0']).hash).toBe(-(2 ** 31));
  expect(() => new PrefixBuilder(names(33))).toThrow('Max 32 prefixes');
  expect(() => new PrefixBuilder().create(['a'])).toThrow(`Prefix "a" doesn't supported`);
  for (const seed of [-1, 100]) expect(() => new SegmentChecker(seed)).toThrow('between 0 and 99');
  expect(new DefaultVersionComparer().compare(undefined, new Version(0))).toBeLessThan(0);
});

test.each([
  ['', true, true],
  ['localhost', false, true],
  ['elsewhere.test', false, false],
])('the host "%s": release %s, local %s', (hostname, isRelease, isLocal) => {
  vi.stubGlobal('location', { hostname });
  expect([HostCheck.isRelease(), HostCheck.isLocal(), HostCheck.isEmulator()]).toEqual([isRelease, isLocal, false]);
});

test('a path has the version of its game, else that of its feature', () => {
  const assets = { games: { game1: { version: '7' } }, features: { games: { version: '2' } } };
  vi.spyOn(Resource, 'getString').mockReturnValueOnce(JSON.stringify({ assets })).mockReturnValueOnce('{');
  const resolver = new KXAssetsVersionResolver();
  const paths = ['Games/GAME1/a.png', 'games/game2/a.png', 'a.png'];
  expect(paths.map((path) => resolver.getAssetVersion(path))).toEqual(['7', '2', undefined]);

  using log = recordLog();
  expect(() => new KXAssetsVersionResolver()).toThrow('no JSON');
  expect(log.errors[0]).toContain('could not parse `assetsVersionsConfig`');
});
