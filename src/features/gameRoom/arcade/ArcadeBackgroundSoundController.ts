import type { IBackgroundSound } from '#app/ui/backgroundSound';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import { VoiceCategory } from '#engine/audio/VoiceCategory';
import { Animator } from '#engine/scene/actions/Animator';
import { IFramePulse } from '#engine/scene/IFramePulse';

const fadeTime = 500;

/** The music of the room. A game that brings its own plays it until the game is left. */
export class ArcadeBackgroundSoundController implements IBackgroundSound {
  private readonly animator: Animator;
  private sound: SoundPlayer | undefined;
  private volume = 1;

  constructor() {
    this.animator = new Animator(inject(IFramePulse));
  }

  get musicVolume() {
    return this.volume;
  }

  set musicVolume(volume: number) {
    this.volume = volume;
    if (this.sound) this.sound.volume = volume;
  }

  /** From now on this is the music. */
  use(sound: SoundPlayer | undefined) {
    this.stopMusic();
    this.sound = sound;
    if (!sound) return;
    Object.assign(sound, { loop: true, category: VoiceCategory.Music, volume: this.volume });
    this.playMusic();
  }

  playMusic() {
    if (!this.sound?.isPlaying) this.sound?.play();
  }

  stopMusic() {
    this.sound?.stop();
  }

  async stopWithFade(token?: CancellationToken) {
    const { sound } = this;
    if (!sound?.isPlaying) return;
    const fade = (volume: number) => (sound.volume = volume);
    await withCancellation(this.animator.linearInterpolationAsync(fadeTime, this.volume, 0, fade), token);
    sound.stop();
  }

  dispose() {
    this.animator.dispose();
    this.stopMusic();
  }
}
export { ArcadeBackgroundSoundController as IArcadeBackgroundSoundController };
