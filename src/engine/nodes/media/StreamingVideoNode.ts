import { Logger } from '#core/logging/Logger';
import { Signal } from '#core/signals/Signal';
import { StreamingVideoResource } from '../../video/StreamingVideoResource';
import { VideoNode } from './VideoNode';

const log = new Logger('StreamingVideoNode');

/** A video node that also plays a clip from a web address: once, and with its sound. */
export class StreamingVideoNode extends VideoNode {
  /** The stream can be shown, and `textureSize` is known. */
  readonly ready = new Signal();
  /** The stream stopped before its end. */
  readonly streamEnded = new Signal();

  /** The download begins with `play`, which may be called at once. */
  openStreamAsync(source: string | StreamingVideoResource) {
    const video = typeof source === 'string' ? StreamingVideoResource.fromUrl(source) : source;
    video.ready.add(() => this.ready.emit(), this);
    video.streamEnded.add(() => this.streamEnded.emit(), this);
    video.exceptionOccured.add((_stream, exception) => {
      log.warn(`The video '${video.assetInfo.name}' cannot be played: ${exception.message}`);
      this.fail(exception);
    }, this);
    return this.openAsync(video);
  }

  protected override onDisposing(disposing: boolean) {
    this.ready.clear();
    this.streamEnded.clear();
    super.onDisposing(disposing);
  }
}
