import { ArgumentNullException } from '#core/errors';
import { Disposable } from '../resources/Disposable';
import { DisposableExtension } from '../resources/DisposableExtension';
import type { IVideoDecoder } from './IVideoDecoderProvider';
import type { VideoFrameRaw } from './VideoFrameRaw';

/** A frame as a texture takes it. */
export class VideoFrame {
  frameNumber = -1;
  picture: TexImageSource | undefined = undefined;
  premultiplied = true;
}

export class DecoderVideoSource extends Disposable {
  readonly decoder: IVideoDecoder;
  private readonly frame = new VideoFrame();

  constructor(decoder: IVideoDecoder | undefined) {
    super();
    if (!decoder) throw new ArgumentNullException('decoder is null');
    this.decoder = decoder;
    DisposableExtension.addReference(decoder);
  }

  get description() {
    return this.decoder.description;
  }

  setVolume(volume: number) {
    this.decoder.setVolume(volume);
  }

  setPause(isPaused: boolean) {
    this.decoder.setPause(isPaused);
  }

  /** It always returns the same object. */
  getFrame(): VideoFrame | undefined {
    const raw = this.decoder.decodeFrame();
    return raw && this.getConvertedFrame(raw);
  }

  protected override onDisposing() {
    DisposableExtension.release(this.decoder);
  }

  private getConvertedFrame(raw: VideoFrameRaw) {
    this.frame.frameNumber = raw.frameNumber;
    this.frame.picture = raw.frameBuffer?.resource;
    this.frame.premultiplied = this.description.premultAlpha;
    return this.frame;
  }
}
