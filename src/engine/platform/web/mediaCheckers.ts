import { Logger } from '#core/logging/Logger';
import { delay, withTimeout } from '#core/tasks/tasks';
import { isNative } from '../hostSettings';
import { nativeShell } from '../native/nativeShell';
import { BrowserUtils } from './BrowserUtils';
import { VideoSupport } from './mediaFormats';
import * as samples from './mediaSamples';

const log = new Logger('MediaUtils');

/** A probe that fails, or stays silent for a second, means no. */
const answerOf = (probe: Promise<boolean>) => withTimeout(probe, 1000).catch(() => false);

export class VideoChecker {
  private static readonly pending = new Map<string, Promise<VideoSupport>>();

  static checkWebm(): Promise<VideoSupport> {
    return this.check('WEBM', VideoSupport.Alpha, () => [
      this.canPlayAsync(samples.webmTestVideoSrc),
      this.canPlayAsync(samples.webmAlphaTestVideoSrc, isTransparent),
    ]);
  }

  static checkHevc(): Promise<VideoSupport> {
    // Other browsers play such a clip too, but without its alpha channel.
    const keepsAlpha = () => BrowserUtils.INSTANCE.isSafariInside;
    return this.check('HEVC', VideoSupport.None, () => [
      this.canPlayAsync(samples.hevcTestVideoSrc),
      this.canPlayAsync(samples.hevcAlphaTestVideoSrc, keepsAlpha),
    ]);
  }

  /** Calls share a check while it runs. */
  private static check(format: string, ofShell: VideoSupport, probe: () => Promise<boolean>[]) {
    if (isNative()) return delay(10).then(() => ofShell);
    const running = this.pending.get(format);
    if (running) return running;
    log.info(`Starts fully check of '${format}' video format can play ...`);
    const check = Promise.all(probe()).then(([opaque, withAlpha]): VideoSupport => {
      this.pending.delete(format);
      return (opaque ? VideoSupport.Opaque : 0) | (withAlpha ? VideoSupport.Alpha : 0);
    });
    this.pending.set(format, check);
    return check;
  }

  private static async canPlayAsync(source: string, looksRight = (_video: HTMLVideoElement) => true) {
    const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, preload: 'auto' });
    const firstFrame = new Promise<boolean>((resolve) => {
      video.onloadeddata = () => resolve(video.videoWidth > 0);
      video.onerror = () => resolve(false);
    });
    video.src = source;
    video.play().catch(() => {}); // phones decode nothing before they are asked to play
    const canPlay = await answerOf(firstFrame.then((hasFrame) => hasFrame && looksRight(video)));
    video.removeAttribute('src');
    video.load(); // gives the player back
    return canPlay;
  }
}

/** The sample is half transparent. */
function isTransparent(video: HTMLVideoElement) {
  const canvas = Object.assign(BrowserUtils.DRAW_CANVAS_1, { width: 1, height: 1 });
  const pen = canvas.getContext('2d')!;
  pen.drawImage(video, 0, 0, 1, 1);
  return pen.getImageData(0, 0, 1, 1).data[3]! < 255;
}

export class ImageChecker {
  static async checkWebp(): Promise<boolean> {
    return isNative() ? nativeShell().isWebpSupported : this.canShowAsync(samples.webpTestImageSrc);
  }

  static async checkJpeg2000(): Promise<boolean> {
    return !isNative() && this.canShowAsync(samples.jpeg2000TestImageSrc);
  }

  private static canShowAsync(source: string) {
    const image = new Image();
    const shown = new Promise<boolean>((resolve) => {
      image.onload = () => resolve(image.width > 0);
      image.onerror = () => resolve(false);
    });
    image.src = source;
    return answerOf(shown);
  }
}
