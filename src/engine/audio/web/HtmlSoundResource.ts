import { runAndForget } from '#core/tasks/tasks';
import { type IPlayback, type PlaybackSettings, SoundResource } from '../SoundResource';
import type { IAudioContainer } from './IAudioContainer';

/** A sound in audio elements. These play it only once at a time, so a new start ends the former. */
export class HtmlSoundResource extends SoundResource {
  constructor(readonly audio: IAudioContainer) {
    super();
  }

  override get duration() {
    return Number.isFinite(this.audio.duration) ? this.audio.duration : 0;
  }

  override start({ volume, loop, onEnded }: PlaybackSettings): IPlayback {
    const { audio } = this;
    const request = (task: Promise<void>) => runAndForget(task, this, 'Could not control a sound');
    audio.ended.emit();
    const listening = audio.ended.add(onEnded, this);
    audio.loop = loop;
    audio.setVolume(volume);
    request(audio.play());
    return {
      setVolume: (to) => audio.setVolume(to),
      setLoop: (to) => (audio.loop = to),
      setPaused: (isPaused) => request(isPaused ? audio.pause() : audio.resume()),
      stop: () => {
        listening.dispose();
        request(audio.stop());
      },
    };
  }
}
