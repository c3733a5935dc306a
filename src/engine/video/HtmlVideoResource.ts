import type { VideoAssetInfo } from '../content/assets/AssetInfo';
import type { ResourceStream } from '../content/streams';
import { Reference } from '../resources/DisposableExtension';
import { VideoResource } from './VideoResource';

export type VideoMetadata = Pick<HTMLVideoElement, 'currentSrc' | 'duration' | 'videoWidth' | 'videoHeight'>;
export type FirstFrameResource = ResourceStream<TexImageSource>;

/** For a manifest that states none. Pictures are uploaded at this rate, so too low a one would skip frames. */
const defaultFrameRate = 60;

/** A clip of a folder. Whoever plays it borrows an element for that. */
export class HtmlVideoResource extends VideoResource {
  frameRate: number;
  frameWidth: number;
  frameHeight: number;
  /** In seconds, as the start offset is. */
  frameTime: number;
  readonly totalFrames: number;
  readonly videoSrc: string;
  private readonly firstFrameReference: Reference<FirstFrameResource>;

  constructor(
    readonly videoMetadata: VideoMetadata,
    firstFrame: FirstFrameResource | undefined,
    assetInfo: VideoAssetInfo,
    public startOffset = 0,
  ) {
    super(assetInfo);
    const { duration, videoWidth, videoHeight, currentSrc } = videoMetadata;
    const hasSize = assetInfo.frameWidth > 0 && assetInfo.frameHeight > 0;
    this.frameRate = assetInfo.frameRate || defaultFrameRate;
    this.frameWidth = hasSize ? assetInfo.frameWidth : Math.trunc(videoWidth / (assetInfo.videoAlpha ? 2 : 1));
    this.frameHeight = hasSize ? assetInfo.frameHeight : videoHeight;
    // A clip that was recorded live does not know its length.
    const seconds = Number.isFinite(duration) && duration > 0 ? duration : 1;
    this.totalFrames = Math.max(Math.round(seconds * this.frameRate), 2);
    this.frameTime = seconds / (this.totalFrames - 1);
    this.videoSrc = currentSrc;
    this.firstFrameReference = new Reference(firstFrame);
  }

  get firstFrame() {
    return this.firstFrameReference.value;
  }

  clone(): HtmlVideoResource {
    const { frameRate, frameWidth, frameHeight, frameTime } = this;
    return Object.assign(this.createTwin(), { frameRate, frameWidth, frameHeight, frameTime });
  }

  protected createTwin() {
    return new HtmlVideoResource(this.videoMetadata, this.firstFrame, this.assetInfo, this.startOffset);
  }

  protected override onDisposing(disposing: boolean) {
    this.firstFrameReference.dispose();
    super.onDisposing(disposing);
  }
}

/** A clip that has an element of its own for life. */
export class VideoElementResource extends HtmlVideoResource {
  constructor(
    readonly videoElement: HTMLVideoElement,
    firstFrame: FirstFrameResource | undefined,
    assetInfo: VideoAssetInfo,
    startOffset = 0,
  ) {
    super(videoElement, firstFrame, assetInfo, startOffset);
  }

  protected override createTwin() {
    return new VideoElementResource(this.videoElement, this.firstFrame, this.assetInfo, this.startOffset);
  }
}
