import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';

export class PlayMusicMessage {}
export class StopMusicMessage {}

/** Asks whoever plays the music to start or stop it. */
export class MusicSwitcher {
  private readonly eventPublisher = inject(IEventPublisher);

  playMusic() {
    this.eventPublisher.sendMessage(new PlayMusicMessage());
  }

  stopMusic() {
    this.eventPublisher.sendMessage(new StopMusicMessage());
  }
}
export { MusicSwitcher as IMusicSwitcher };
