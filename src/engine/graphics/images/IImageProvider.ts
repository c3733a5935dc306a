import { service } from '../../../core/di/service';
import type { Stream } from '../../content/streams';
import type { ImageOption } from '../textures/ImageOption';
import type { Image } from './Image';

export interface IImageProvider {
  /** Fails for a file that is damaged or of a format that the host lacks. */
  decodeEx(stream: Stream, options: ImageOption): Image;
}
export const IImageProvider = service<IImageProvider>('IImageProvider');
