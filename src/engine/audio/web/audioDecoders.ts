import { ArgumentException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { ResourceStream, type Stream } from '../../content/streams';
import { isNative } from '../../platform/hostSettings';
import { Disposable } from '../../resources/Disposable';
import type { IAudioDecoder } from '../IAudioDecoderProvider';
import type { SoundResource } from '../SoundResource';
import { HtmlSoundResource } from './HtmlSoundResource';
import { isAudioContainer } from './IAudioContainer';
import { WebAudioSoundResource } from './WebAudioSoundResource';

const log = new Logger('AudioDecoder');

/** The loaders have done the decoding; this takes their result out of the stream. */
abstract class StreamAudioDecoder extends Disposable implements IAudioDecoder {
  private stream: ResourceStream | undefined;

  constructor(stream: Stream) {
    super();
    if (stream instanceof ResourceStream) this.stream = stream;
    else log.warn(`${this.constructor.name}::new: stream must be \`ResourceStream\``);
  }

  decode() {
    if (!this.stream) return undefined;
    const { resource } = this.stream;
    return isNative() ? (resource as SoundResource | undefined) : this.toSound(resource);
  }

  protected abstract toSound(resource: unknown): SoundResource;

  protected override onDisposing() {
    this.stream = undefined;
  }
}

export class HtmlAudioDecoder extends StreamAudioDecoder {
  protected toSound(resource: unknown) {
    if (isAudioContainer(resource)) return new HtmlSoundResource(resource);
    throw new ArgumentException('HtmlAudioDecoder::decode: stream.resource must be `AudioElement`');
  }
}

export class WebAudioDecoder extends StreamAudioDecoder {
  protected toSound(resource: unknown) {
    if (resource instanceof WebAudioSoundResource) return resource;
    const found = (resource as object | undefined)?.constructor.name;
    throw new ArgumentException(
      `WebAudioDecoder::decode: stream.resource must be \`WebAudioSoundResource\` instead of ${found}`,
    );
  }
}
