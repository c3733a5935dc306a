import { expect, test } from 'vitest';
import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { headlessClient } from '#test/headlessClient';
import { PathImagesAssetsProvider } from './PathImagesAssetsProvider';
import { WalkthroughImageProvider } from './WalkthroughImageProvider';

test('the art of the path gives a background for each step that has an address', async () => {
  const { scope, server, play } = await headlessClient();
  server.add(assetPack('Winter', { UserPathArt: ['Object', { bg1: '/assets/snow.png', bg2: '' }] }));
  const { items } = (await play(scope.create(PathImagesAssetsProvider).getPathImagesAssetsAsync('Winter'))).value;
  const images = new WalkthroughImageProvider(items!);
  expect(images.getWalkthroughImageUrl(1)).toContain('/assets/snow.png');
  for (const step of [2, 3]) {
    expect(() => images.getWalkthroughImageUrl(step)).toThrow(`step ${step} is not configured.`);
  }
});
