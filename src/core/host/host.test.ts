import { expect, onTestFinished, test, vi } from 'vitest';
import { LifetimeScope } from '../di/LifetimeScope';
import { BannersPlace } from './BannersPlace';
import { ExternalApi } from './ExternalApi';
import { ExternalApiBase } from './ExternalApiBase';
import { IVarnicaDeviceInfo } from './IVarnicaDeviceInfo';
import { PlatformType } from './PlatformType';
import { ScreenResolution } from './ScreenResolution';
import { WrapperClientConfigTools } from './WrapperClientConfigTools';

const apiOver = (globals: object) => new ExternalApi(new ExternalApiBase(globals));
const shell = {
  source: 'store',
  getInstallSource() {
    return this.source;
  },
};

test.each([
  [PlatformType.IOS, 'googleplay', shell, 'not applicable'],
  [PlatformType.Android, 'amazon', shell, 'not applicable'],
  [PlatformType.Android, 'googleplay', {}, 'null'],
  [PlatformType.Android, 'googleplay', shell, 'store'],
])('the install source on platform %i from %s', (platformType, marketType, __native, source) => {
  const api = apiOver({ __native });
  api.container = new LifetimeScope('root', (builder) =>
    builder.register(IVarnicaDeviceInfo, () => ({ platformType, marketType }) as IVarnicaDeviceInfo),
  );
  expect(api.getInstallSource()).toBe(source);
});

test('launch parameters come from the address, however broken, or from the intent', () => {
  const api = apiOver({
    location: { search: '?to=a%20b&bad=%' },
    client_settings: { intentParams: { dict: { id: 7 } } },
  });
  expect(['to', 'bad', 'id', 't', 'toString'].map((name) => api.getParameter(name))).toEqual([
    'a b',
    '%',
    '7',
    undefined,
    undefined,
  ]);
});

test('only the heights for which there is art start the client', () => {
  onTestFinished(() => ScreenResolution.initialize(apiOver({})));
  const start = (resources_height: number) => ScreenResolution.initialize(apiOver({ app_vars: { resources_height } }));
  start(480);
  expect([ScreenResolution.SIZE, ScreenResolution.HEIGHT_COEFFICIENT]).toEqual(['854x480', 0.75]);
  expect(() => start(700)).toThrow('Requested value `700` was not found.');
});

test("the host hears of banners once, and a popup's dimming wins", () => {
  const calls: unknown[] = [];
  const tell = (value: unknown) => calls.push(value);
  const host = new ExternalApiBase({ setBanners: tell, dimmBannerPlace: tell } as object);
  const instance = vi.spyOn(ExternalApiBase, 'instance', 'get').mockReturnValue(host);
  onTestFinished(() => instance.mockRestore());
  BannersPlace.dimmBannerPlace(true, true);
  BannersPlace.setBanners(['sale']);
  BannersPlace.setBanners(['sale']);
  BannersPlace.dimmBannerPlace(false);
  BannersPlace.dimmBannerPlace(false, true);
  BannersPlace.setBanners([]);
  expect(calls).toEqual([['sale'], true, false, []]);
});

test("flags of the host's configuration", () => {
  const read = (value: unknown) => WrapperClientConfigTools.getBool({ value }, 'value');
  expect(['FALSE', '', '0', 0, undefined, 'no', 2].map(read)).toEqual([false, false, false, false, false, true, true]);
  expect(() => read([])).toThrow('Unexpected value in client config on wrapper: value = []');
});
