import { expect, onTestFinished, test } from 'vitest';
import { Random } from '#core/Random';
import { ContentException } from '../ContentException';
import { AssetInfo, ImageAssetInfo, VideoAssetInfo } from './AssetInfo';
import { AssetInfoFactory } from './AssetManifest';

const shipped = {
  packName: 'Lobby',
  sizeInfo: { sizeWBip: 1234.9 },
  lazy: true,
  assets: [
    { name: 'atlas', type: 'image', url: 'old.png' },
    { name: 'atlas', type: 'image', url: 'a.png', webp: 'a.webp', size_webp: 7, compressed: { 'image/dxt': 'a.dds' } },
    { name: '__proto__', type: 'sound', urls: { 'audio/ogg': 'b.ogg' }, sizes: { 'audio/ogg': 9 } },
    { name: 'clip', type: 'video', frameRate: 24.5, firstFrames: { 'video/webm': { 'image/png': 'c.png' } } },
  ],
  subPacks: [{ packName: 'Inner', lazy: true, assets: [] }],
};

test('a manifest becomes records of the type of each entry', () => {
  const { assets, subPacks, sizeWBip, lazy } = AssetInfoFactory.createManifest(shipped);
  expect([...assets!.values()].map((asset) => asset.constructor)).toEqual([ImageAssetInfo, AssetInfo, VideoAssetInfo]);
  expect(assets!.get('atlas')).toMatchObject({ url: 'a.png', size: 0, size_webp: 7, merged_jpeg: undefined });
  expect(assets!.get('clip')).toMatchObject({ frameRate: 24.5, shared: true });
  expect([sizeWBip, lazy]).toEqual([1234, true]);
  expect(subPacks!.get('Inner')).toMatchObject({ assets: new Map(), subPacks: undefined });
});

test('a clone has maps of its own', () => {
  const image = AssetInfoFactory.createInfo(shipped.assets[1]) as ImageAssetInfo;
  const clone = image.clone();
  expect(clone).toStrictEqual(image);
  clone.compressed!.clear();
  expect(image.compressed!.size).toBe(1);
});

test("the application's configuration says which folders are lazy", () => {
  AssetInfoFactory.setLazyConfig({ useConfig: true, checkLazy: (path) => path === 'assets/640/Lobby' });
  onTestFinished(() => AssetInfoFactory.setLazyConfig(undefined));
  const manifest = AssetInfoFactory.createManifest({ ...shipped, lazy: false }, 'assets/640/Lobby');
  expect([manifest.lazy, manifest.subPacks!.get('Inner')!.lazy]).toEqual([true, false]);
});

test.each([
  [[], 'the manifest is not an object'],
  [{ assets: {} }, 'assets is not a list'],
  [{ assets: [{}, { name: 5 }] }, 'assets[1].name is not a string'],
  [{ subPacks: [{ assets: [{ sizes: { ttf: '1' } }] }] }, 'subPacks[0].assets[0].sizes.ttf is not a number'],
  [JSON.parse(`${'{"subPacks":['.repeat(40)}{}${']}'.repeat(40)}`), 'is nested too deeply'],
])('a damaged manifest names the place: %#', (json, message) => {
  expect(() => AssetInfoFactory.createManifest(json)).toThrow(message);
});

test('whatever value stands in the wrong place, the answer is a manifest or a content failure', () => {
  const random = new Random(7);
  const strangers = [null, 1e99, -1, 'text', true, [], [null], {}, { a: {} }];
  for (let round = 0; round < 1000; round++) {
    const text = JSON.stringify(shipped, (_key, value: unknown) =>
      random.next(25) ? value : structuredClone(strangers[random.next(strangers.length)]),
    );
    try {
      AssetInfoFactory.createManifest(JSON.parse(text));
    } catch (error) {
      expect(error, text).toBeInstanceOf(ContentException);
    }
  }
});
