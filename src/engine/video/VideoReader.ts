import { VideoAssetInfo } from '../content/assets/AssetInfo';
import type { ContentTypeReader, TypeReaderContext } from '../content/readers';
import { ResourceStream } from '../content/streams';
import { IVideoDecoderProvider } from './IVideoDecoderProvider';
import { VideoResource } from './VideoResource';

export class VideoReader implements ContentTypeReader<VideoResource> {
  /** On a host without a decoder every clip is one without frames. */
  readType({ support, stream, asset }: TypeReaderContext) {
    if (stream instanceof ResourceStream && stream.resource instanceof VideoResource) return stream.resource;
    const canDecode = support.mediaProviders.getProvider(IVideoDecoderProvider) !== undefined;
    return !canDecode && asset instanceof VideoAssetInfo ? new VideoResource(asset) : undefined;
  }
}
