import { expect, test, vi } from 'vitest';
import { recordingDevice } from '#test/RecordingGl';
import type { TypeReaderContext } from '../../content/readers';
import { MemoryStream } from '../../content/streams';
import { ResourceInfo } from '../../resources/ResourceInfo';
import { SurfaceFormat } from '../enums';
import { Texture2D } from '../textures/Texture2D';
import { MemoryImage } from './MemoryImage';
import { TextureReader } from './TextureReader';

test('folders share the texture of one file; once it has gone, the next is prepared like the first', async () => {
  const decodeEx = () => MemoryImage.create(MemoryImage, SurfaceFormat.Rgba8888, 1, 1, 4, false);
  const getDefaultProgram = vi.fn();
  const support = {
    mediaProviders: { getProvider: () => ({ decodeEx }) },
    platform: { graphicsDevice: recordingDevice().device },
    game: { renderSupport: { getDefaultProgram } },
  };
  const context = {
    support,
    resourceInfo: new ResourceInfo(Texture2D, 'a.png'),
    stream: new MemoryStream(new Uint8Array()),
  };
  const reader = new TextureReader();
  const readAsync = () => reader.readTypeAsync(context as unknown as TypeReaderContext);

  const first = await readAsync();
  expect(await readAsync()).toBe(first);
  expect(getDefaultProgram).toHaveBeenCalledTimes(1);
  first!.dispose();
  expect((await readAsync())!.isDisposed).toBe(false);
  expect(getDefaultProgram).toHaveBeenCalledTimes(2);
});
