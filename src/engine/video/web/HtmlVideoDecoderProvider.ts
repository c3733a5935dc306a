import { ArgumentException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { ResourceStream } from '../../content/streams';
import { MediaUtils } from '../../platform/web/MediaUtils';
import type { Game } from '../../scene/Game';
import { HtmlVideoResource } from '../HtmlVideoResource';
import type { IVideoDecoder, VideoStream } from '../IVideoDecoderProvider';
import { StreamingVideoResource } from '../StreamingVideoResource';
import type { VideoResource } from '../VideoResource';
import { HtmlAudioSyncedVideoDecoder } from './HtmlAudioSyncedVideoDecoder';
import { HtmlVideoDecoder } from './HtmlVideoDecoder';
import { MediaManager } from './MediaManager';

const log = new Logger('HtmlVideoDecoderProvider');

export class HtmlVideoDecoderProvider {
  readonly mediaManager: MediaManager;

  constructor(isMobile: boolean) {
    const { restrictions, mobileRestrictions } = MediaUtils.initMediaPlayersRestrictions();
    this.mediaManager = new MediaManager(isMobile ? mobileRestrictions : restrictions);
  }

  createDecoder(stream: VideoStream, { gameView, audioSupport }: Game): IVideoDecoder {
    if (holds(stream, StreamingVideoResource)) {
      return new HtmlAudioSyncedVideoDecoder(stream, this.mediaManager, gameView, audioSupport);
    }
    const own = this.cloneStreamIfNeeded(stream);
    if (!holds(own, HtmlVideoResource)) throw new ArgumentException('The stream holds no clip of the page');
    const decoder = new HtmlVideoDecoder(own, this.mediaManager);
    if (own !== stream) decoder.disposed.add(() => own.dispose(), this);
    return decoder;
  }

  /** A clip that is not shared plays apart for each who shows it. */
  cloneStreamIfNeeded(stream: VideoStream): VideoStream {
    if (!holds(stream, HtmlVideoResource) || stream.resource.assetInfo.shared) return stream;
    const clone = stream.resource.clone();
    return new ResourceStream(clone, () => {
      log.info(`HtmlVideoDecoderProvider::resourceDispose '${clone.videoMetadata.currentSrc}'`);
      clone.dispose();
    });
  }
}

function holds<R extends VideoResource>(
  stream: VideoStream,
  type: new (...values: never[]) => R,
): stream is VideoStream<R> {
  return stream.resource instanceof type;
}
