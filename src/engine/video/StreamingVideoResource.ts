import { Signal } from '#core/signals/Signal';
import { AssetType, VideoAssetInfo } from '../content/assets/AssetInfo';
import type { Stream } from '../content/streams';
import { VideoResource } from './VideoResource';

/** A clip with sound, which plays while it is downloaded. Its decoder tells it how that goes. */
export class StreamingVideoResource extends VideoResource {
  readonly ready = new Signal();
  readonly streamEnded = new Signal<[stream: Stream]>();
  readonly exceptionOccured = new Signal<[stream: Stream, exception: Error]>();
  buffering = false;

  static fromUrl(url: string) {
    return new StreamingVideoResource(Object.assign(new VideoAssetInfo(), { name: url, type: AssetType.Video, url }));
  }

  reportReady() {
    this.ready.emit();
  }

  /** No more data comes, although the clip has not ended. */
  reportStreamEnd(stream: Stream) {
    this.streamEnded.emit(stream);
  }

  reportException(stream: Stream, exception: Error) {
    this.exceptionOccured.emit(stream, exception);
  }
}
