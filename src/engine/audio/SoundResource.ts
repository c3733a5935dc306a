import { DisposableResource } from '../resources/DisposableResource';

/** One run of a sound. */
export interface IPlayback {
  setVolume(volume: number): void;
  setLoop(loop: boolean): void;
  /** Only a playback that does not stand still with its device needs it. */
  setPaused?(isPaused: boolean): void;
  /** Ends it without a word to `onEnded`. */
  stop(): void;
}

export interface PlaybackSettings {
  readonly volume: number;
  readonly loop: boolean;
  /** Called at most once, and never within the start. */
  readonly onEnded: () => void;
}

/** A loaded sound, which any number of players may share. By itself it is silence. */
export class SoundResource extends DisposableResource {
  /** In seconds; 0 while it is not known. */
  get duration() {
    return 0;
  }

  start(settings: PlaybackSettings): IPlayback {
    return new SilentPlayback(settings, this.duration);
  }
}

/** Takes the time of a sound that cannot be heard, so that whoever waits for its end goes on. */
export class SilentPlayback implements IPlayback {
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly settings: PlaybackSettings,
    private readonly seconds = 0,
  ) {
    this.setLoop(settings.loop);
  }

  setVolume() {}

  setLoop(loop: boolean) {
    this.stop();
    if (!loop) this.timer = setTimeout(this.settings.onEnded, 1000 * this.seconds);
  }

  stop() {
    clearTimeout(this.timer);
  }
}
