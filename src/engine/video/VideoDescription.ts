import { Size } from '../graphics/math/Size';

export enum VideoFrameFormat {
  Unknown = 0,
  Rgb = 1,
  /** The alpha channel is a grey picture to the right of the colours. */
  RgbSeparateAlpha = 4,
}

export class VideoDescription {
  /** The clip's first-frame picture stands in for the clip. */
  isFirstFrame = false;
  readonly frameBufferSize = new Size();
  premultAlpha = false;
  supplementedAlpha = false;
  frameRate = 0;
  totalFrames = 0;
  frameWidth = 0;
  frameHeight = 0;
  private storedFormat = VideoFrameFormat.Rgb;

  get frameFormat() {
    const isSeparate = this.storedFormat === VideoFrameFormat.Rgb && this.supplementedAlpha;
    return isSeparate ? VideoFrameFormat.RgbSeparateAlpha : this.storedFormat;
  }

  set frameFormat(format: VideoFrameFormat) {
    this.storedFormat = format;
  }
}
