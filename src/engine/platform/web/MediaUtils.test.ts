import { afterEach, expect, test, vi } from 'vitest';
import type { VideoAssetInfo } from '../../content/assets/AssetInfo';
import { AssetInfoFactory } from '../../content/assets/AssetManifest';
import { HtmlGraphicsCapabilities } from '../../graphics/webgl/HtmlGraphicsCapabilities';
import { HeadlessPlatform } from '../HeadlessPlatform';
import { HtmlMediaCapabilities } from './HtmlMediaCapabilities';
import { MediaUtils } from './MediaUtils';

afterEach(() => void vi.restoreAllMocks());

/** A device that has these formats and texture flags. */
function playDevice(abilities: string[]) {
  const formats = new Set(abilities);
  const flags = Object.fromEntries(abilities.map((name) => [`${name}TexturesEnabled`, true]));
  const media = { imageFormats: formats, videoFormats: formats };
  vi.spyOn(HtmlMediaCapabilities, 'instance', 'get').mockReturnValue(media as never);
  vi.spyOn(HtmlGraphicsCapabilities, 'instance', 'get').mockReturnValue(flags as never);
}

const image = AssetInfoFactory.createInfo({
  type: 'image',
  basePath: 'A',
  url: 'a.png',
  size: 100,
  webp: 'a.webp',
  size_webp: 50,
  urls: { 'image/jp2': 'a.jp2' },
  compressed: { 'image/astc': 'a.astc', 'image/etc1': 'a.etc', 'image/etc1_alpha': 'a.alpha', 'image/dxt': 'a.dds' },
  sizes: { 'image/jp2': 60, 'image/astc': 20, 'image/etc1': 30, 'image/etc1_alpha': 5 },
});

test.each([
  [[], 'A/a.png', 100],
  [['image/jp2'], 'A/a.jp2', 60],
  [['image/jp2', 'image/webp', 'pvrtc'], 'A/a.webp', 50],
  [['s3tc', 'etc1', 'astc'], 'A/a.astc', 20],
  [['s3tc', 'etc1'], 'A/a.etc', 35],
  [['s3tc', 'image/webp'], 'A/a.dds', 50],
])('a device with %j takes %s and counts %i bytes', (abilities, url, size) => {
  playDevice(abilities);
  expect(MediaUtils.createImageStreamResolver(image, new HeadlessPlatform().transport).url).toBe(url);
  expect(MediaUtils.resolveAssetSize(image)).toBe(size);
});

const video = AssetInfoFactory.createInfo({
  type: 'video',
  name: 'intro',
  urls: { 'video/webm': 'a.webm', 'video/hevc_alpha': 'a.mov' },
  firstFrame: 'a.jpeg',
  firstFrames: { 'video/hevc_alpha': { 'image/png': 'a.png' } },
}) as VideoAssetInfo;

test.each([
  [['video/webm', 'video/hevc_alpha'], 'video/hevc_alpha', { urls: new Map([['image/png', 'a.png']]) }],
  [['video/webm', 'video/webm_alpha'], 'video/webm', { url: 'a.jpeg', mimeType: 'image/jpeg' }],
  [[], 'video/mp4', { url: 'a.jpeg' }],
])('a device with %j plays %s', (abilities, format, firstFrame) => {
  playDevice(abilities);
  expect(MediaUtils.resolveVideoFormat(video)).toBe(format);
  expect(MediaUtils.resolveVideoFirstFrameAsset(video, format)).toMatchObject({
    name: 'intro.first_frame',
    ...firstFrame,
  });
});
