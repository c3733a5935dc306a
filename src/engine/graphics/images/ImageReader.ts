import type { ContentTypeReader, TypeReaderContext } from '../../content/readers';
import { ImageOption } from '../textures/ImageOption';
import { IImageProvider } from './IImageProvider';
import type { Image } from './Image';

/** Gives pictures whose pixels code can read, as hit tests do. */
export class ImageReader implements ContentTypeReader<Image> {
  readType({ support, stream }: TypeReaderContext) {
    const provider = support.mediaProviders.getProvider(IImageProvider);
    const image = provider?.decodeEx(stream, ImageOption.DEFAULT_IMAGE_OPTION.clone());
    return (image && provider?.readPixels?.(image)) ?? image;
  }

  async readTypeAsync(context: TypeReaderContext) {
    await context.support.mediaProviders.getProvider(IImageProvider)?.prepareAsync?.(context.stream);
    return this.readType(context);
  }
}
