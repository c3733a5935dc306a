import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { Stream } from '../content/streams';
import type { Game } from '../scene/Game';
import type { VideoDescription } from './VideoDescription';
import type { VideoFrameRaw } from './VideoFrameRaw';
import type { VideoResource } from './VideoResource';

export type VideoStream<R extends VideoResource = VideoResource> = Stream & { readonly resource: R };

export interface IVideoDecoder {
  readonly description: VideoDescription;
  /** For a clip that loops, after each round. */
  readonly lastFrameReached: Signal;
  /** The clip cannot be played. It has been logged. */
  readonly failed: Signal<[exception: Error]>;
  readonly disposed: Signal<[stream: VideoStream]>;
  /** The frame that is to be seen now; always the same object. */
  decodeFrame(): VideoFrameRaw | undefined;
  play(): void;
  /** Goes back to the beginning. */
  stop(): void;
  setPause(isPaused: boolean): void;
  setVolume(volume: number): void;
  dispose(): void;
}

export interface IVideoDecoderProvider {
  /** The decoders are a script of their own, which the first call fetches. */
  createDecoderAsync(stream: VideoStream, game: Game): Promise<IVideoDecoder>;
}
export const IVideoDecoderProvider = service<IVideoDecoderProvider>('IVideoDecoderProvider');
