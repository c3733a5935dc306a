import { service } from '#core/di/service';
import type { Stream } from '../content/streams';
import type { SoundResource } from './SoundResource';

export interface IAudioDecoder extends Disposable {
  decode(): SoundResource | undefined;
}

export interface IAudioDecoderProvider {
  createDecoder(stream: Stream): IAudioDecoder;
}
export const IAudioDecoderProvider = service<IAudioDecoderProvider>('IAudioDecoderProvider');
