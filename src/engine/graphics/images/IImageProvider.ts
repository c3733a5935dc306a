import { service } from '#core/di/service';
import type { Stream } from '../../content/streams';
import type { ImageOption } from '../textures/ImageOption';
import type { Image } from './Image';

export interface IImageProvider {
  /** Fails for a file that is damaged or of a format that the host lacks. */
  decodeEx(stream: Stream, options: ImageOption): Image;
  /** Does beforehand what the host can only do asynchronously. It does not fail; `decodeEx` does. */
  prepareAsync?(stream: Stream): Promise<void>;
  /** The same picture with bytes that can be read, where the host keeps them to itself. */
  readPixels?(image: Image): Image | undefined;
}
export const IImageProvider = service<IImageProvider>('IImageProvider');
