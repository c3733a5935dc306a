import { messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import type { ContentTypeReader, TypeReaderContext } from '../content/readers';
import { IAudioDecoderProvider } from './IAudioDecoderProvider';
import { SoundResource } from './SoundResource';

const log = new Logger('SoundReader');

export class SoundReader implements ContentTypeReader<SoundResource> {
  /** On a host without a decoder every sound is silence. */
  readType({ support, stream, resourceInfo }: TypeReaderContext) {
    try {
      using decoder = support.mediaProviders.getProvider(IAudioDecoderProvider)?.createDecoder(stream);
      return decoder ? decoder.decode() : new SoundResource();
    } catch (error) {
      log.warn(`SoundReader::readType sound '${resourceInfo.name}' decode failed: ${messageOf(error)}`);
      return undefined;
    }
  }
}
