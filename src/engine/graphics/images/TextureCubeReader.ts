import { ContentException } from '../../content/ContentException';
import type { ContentTypeReader, TypeReaderContext } from '../../content/readers';
import type { IPlatform } from '../../platform/IPlatform';
import { ImageOption } from '../textures/ImageOption';
import { MipmapArray } from '../textures/MipmapArray';
import { TextureCube } from '../textures/TextureCube';
import { IImageProvider } from './IImageProvider';
import type { Image } from './Image';
import { TextureResourceInfo } from './TextureResourceInfo';

export class TextureCubeReader implements ContentTypeReader<TextureCube> {
  readonly reloadsWithDevice = true;

  readType({ support, resourceInfo, stream }: TypeReaderContext, existing?: TextureCube) {
    const special = resourceInfo instanceof TextureResourceInfo ? resourceInfo : undefined;
    const options = (special?.options ?? ImageOption.DEFAULT_IMAGE_OPTION).clone();
    using image = support.mediaProviders.getProvider(IImageProvider)?.decodeEx(stream, options);
    return this.readTexture(image, support.platform, special?.generateMips, existing);
  }

  readTexture(
    image: Image | undefined,
    { graphicsDevice: device }: IPlatform,
    generateMips = false,
    existing?: TextureCube,
  ) {
    if (!image) return undefined;
    const faces = image.mipmapArray.data?.[0];
    if (faces?.length !== 6) throw new ContentException('The picture has not the six faces of a cube');
    const levels = generateMips
      ? MipmapArray.create(image.mipmapArray.descriptions.slice(0, 1), [faces])
      : image.mipmapArray;
    existing?.load(image.getFormat(), levels, image.premultipliedAlpha);
    const texture = existing ?? device.createTexture(TextureCube, image.getFormat(), levels, image.premultipliedAlpha);
    if (generateMips) device.immediateContext.generateMips(texture);
    return texture;
  }
}
