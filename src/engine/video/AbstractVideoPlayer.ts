import { Signal } from '#core/signals/Signal';
import { type ISize, Size } from '../graphics/math/Size';
import type { Texture2D } from '../graphics/textures/Texture2D';
import { Disposable } from '../resources/Disposable';
import type { AutoPlayBehavior, VideoDataSourceDescription } from './VideoDataSourceDescription';
import { VideoFrameFormat } from './VideoDescription';
import type { VideoPlayerError } from './VideoPlayerError';

export interface VideoPlayerFrame {
  readonly frameTexture: Texture2D | undefined;
}

/** Plays a streamed clip into a texture. Times are in seconds. */
export abstract class AbstractVideoPlayer extends Disposable {
  /** The first frame can be shown. */
  readonly frameAvailable = new Signal();
  readonly mediaEnded = new Signal();
  readonly mediaFailed = new Signal<[error: VideoPlayerError]>();
  readonly incomingResolution = new Size();
  duration = 0;
  playbackPosition = 0;
  incomingBitrate = 0;
  frameFormat = VideoFrameFormat.Unknown;
  isInitialized = false;
  private readonly bounds = new Size();
  private storedVolume = 0;

  abstract get autoplay(): AutoPlayBehavior;
  abstract set autoplay(behavior: AutoPlayBehavior);

  get volume() {
    return this.storedVolume;
  }

  set volume(volume: number) {
    if (this.applyVolume(volume)) this.storedVolume = volume;
  }

  get frameBounds(): ISize {
    return this.bounds;
  }

  set frameBounds(size: ISize) {
    this.bounds.copyFrom(size);
    this.onFrameBoundsChanged();
  }

  abstract open(source: VideoDataSourceDescription): void;
  abstract play(): void;
  abstract pause(): void;
  abstract seek(position: number): void;
  /** Brings the frame and the position up to date; once in each frame of the game. */
  abstract getFrame(): VideoPlayerFrame;

  /** False where the volume is not the player's to set. */
  protected abstract applyVolume(volume: number): boolean;
  protected onFrameBoundsChanged() {}

  protected override onDisposing() {
    for (const signal of [this.frameAvailable, this.mediaEnded, this.mediaFailed]) signal.clear();
  }
}
