import { MathHelper } from '../../graphics/math/MathHelper';
import { PlatformOptions } from '../PlatformOptions';

/** The switches of the page and the phone shell, set once by the host. */
export class HtmlPlatformOptions extends PlatformOptions {
  mobileMode = false;
  /** Where streamed video is shown instead of in the scene. */
  altVideoStreamingOutput: HTMLElement | undefined;
  /** On a phone that is held upright the canvas is turned, and touches are turned back. */
  affectMobileCanvasRotation = true;
  decodeWebAudioBuffersDuration = 0;
  override readonly bufferingFramesLimit: number;

  constructor(given: Partial<HtmlPlatformOptions> = {}) {
    super();
    Object.assign(this, given);
    this.bufferingFramesLimit = MathHelper.clamp(given.bufferingFramesLimit ?? (this.mobileMode ? 1 : 2), 1, 3);
  }
}
