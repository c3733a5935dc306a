import { expect, test } from 'vitest';
import { recordLog } from '../logging/testing';
import { int, list } from '../records/fields';
import { DynamicConfig } from './DynamicConfig';

const tree = {
  common: { other: { page: 1, version: 86_400 } },
  platform_specific: { WEB: { other: { page: 2, size: '2.5' } }, IOS: { other: { rate: true } } },
  stage_specific: { Local: { other: { page: 3, size: 3 }, servers: { api_path: '/api/' } }, Stage25: { old: 1 } },
};
const configOf = (stageName?: string) => Object.assign(new DynamicConfig([], tree), { stageName });

test('common values win over those of the platform, and these over those of the stage', () => {
  const config = configOf('Local');
  expect([config.tryGetInt('other:page'), config.tryGetInt('other:size')]).toEqual([1, 2]);
  expect(config.getValue(String, 'servers:api_path')).toBe('/api/');
  expect([config.tryGetBool('other:rate'), config.tryGetInt('servers:api_path')]).toEqual([undefined, undefined]);
});

test('a missing value warns, fails or is empty, as the caller asks', () => {
  using log = recordLog();
  expect([configOf().getValueSafe(int, 'a:b'), configOf().getValueSafe(String, 'a:b')]).toEqual([0, undefined]);
  expect(log.warnings[1]).toBe("DynamicConfig: Couldn't get value of type String by path [a:b]");
  expect(() => configOf().getValue(String, 'servers:api_path')).toThrow(/^Stage is not selected\n.*servers:api_path/);
  expect(() => configOf('Local').getFromSections(String, 'constructor')).toThrow('[constructor]');
  expect(configOf().getFromSections(list.of(int), 'a', true)).toEqual([]);
});

test('appended stages replace their namesakes and retire Stage25', () => {
  const config = configOf('Local');
  config.appendStages(new Map([['Local', new Map([['servers', new Map([['api_path', '/new/']])]])]]));
  expect(config.tryGetString('servers:api_path')).toBe('/new/');
  expect(config.tryGetByPath('stage_specific:Stage25')).toBeUndefined();
});

test("the version is the moment of creation, else the application's", () => {
  expect(configOf().configVersion).toBe('Jan 02 1970 00:00:00');
  const integrated = new DynamicConfig([JSON.stringify(tree)], { common: { other: { version: 0 } } }, true);
  integrated.applicationVersion = '4.96';
  expect([integrated.configVersion, integrated.tryGetInt('other:page')]).toEqual(['4.96 integrated', 1]);
});
