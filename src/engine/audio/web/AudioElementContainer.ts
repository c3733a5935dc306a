import { Logger } from '#core/logging/Logger';
import { Signal } from '#core/signals/Signal';
import { describeMediaError, setElementVolume } from '../../platform/web/mediaElements';
import { MediaResolverHelper } from '../../platform/web/MediaResolverHelper';
import type { IAudioContainer } from './IAudioContainer';

const log = new Logger('AudioElementContainer');

/** A sound in one audio element. */
export class AudioElementContainer implements IAudioContainer {
  readonly ended = new Signal();

  constructor(private readonly audioElement: HTMLAudioElement) {
    audioElement.onended = () => this.ended.emit();
    audioElement.onerror = () => {
      log.warn(describeMediaError('AudioElement', audioElement.currentSrc, audioElement.error));
      this.ended.emit();
    };
  }

  get duration() {
    return this.audioElement.duration;
  }

  get loop() {
    return this.audioElement.loop;
  }

  set loop(loop: boolean) {
    this.audioElement.loop = loop;
  }

  setVolume(volume: number) {
    setElementVolume(this.audioElement, volume);
  }

  play() {
    return this.resume();
  }

  async resume() {
    try {
      await this.audioElement.play();
    } catch (error) {
      // An abort comes from our own pause or stop.
      if ((error as Error).name !== 'AbortError' && !this.loop) this.ended.emit();
    }
  }

  async pause() {
    this.audioElement.pause();
  }

  async stop() {
    this.audioElement.pause();
    this.audioElement.currentTime = 0;
  }

  dispose() {
    MediaResolverHelper.cleanupMediaElement(this.audioElement);
    this.ended.clear();
  }
}
