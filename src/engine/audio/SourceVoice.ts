import { Signal } from '#core/signals/Signal';
import type { AudioDevice } from './AudioDevice';
import { type IPlayback, SilentPlayback, type SoundResource } from './SoundResource';
import { Voice } from './Voice';
import type { VolumeBasedSubmixVoice } from './VolumeBasedSubmixVoice';

/** Plays one sound at a time. */
export class SourceVoice extends Voice {
  readonly ended = new Signal();
  private playback: IPlayback | undefined;
  /** The sound that is passing silently, since the device could not be heard when it was started. */
  private unheard: SoundResource | undefined;
  private submix: VolumeBasedSubmixVoice | undefined;
  private isLooping = false;

  constructor(private readonly device: AudioDevice) {
    super();
    this.volumeChanged.add(this.applyVolume, this);
    device.masteringVoice.volumeChanged.add(this.applyVolume, this);
    device.pausedChanged.add(this.applyPause, this);
  }

  get loop() {
    return this.isLooping;
  }

  set loop(loop: boolean) {
    if (loop !== this.isLooping) this.playback?.setLoop(loop);
    this.isLooping = loop;
    if (loop && this.unheard) this.play(this.unheard);
  }

  /** Whether it plays a sound that would soon end anyway. */
  get isExpendable() {
    return this.playback !== undefined && !this.isLooping;
  }

  set output(submix: VolumeBasedSubmixVoice | undefined) {
    this.submix?.removeVoice(this);
    this.submix = submix;
    submix?.addVoice(this);
  }

  play(sound: SoundResource | undefined) {
    this.stop();
    const settings = { volume: this.gain, loop: this.isLooping, onEnded: () => this.finish() };
    // Sounds that waited for a silent device would all burst out at once; only loops are worth waiting for.
    const isHeard = sound && (this.isLooping || this.device.isAudible);
    this.playback = isHeard ? sound.start(settings) : new SilentPlayback(settings, sound?.duration);
    if (!isHeard) this.unheard = sound;
    if (this.device.isPaused) this.applyPause(true);
  }

  stop() {
    this.playback?.stop();
    this.playback = undefined;
    this.unheard = undefined;
  }

  /** Ends the sound as if it had run out. */
  finish() {
    this.stop();
    this.ended.emit();
  }

  protected override onDisposing() {
    this.stop();
    this.submix?.removeDisposedVoice(this);
    this.device.masteringVoice.volumeChanged.remove(this.applyVolume, this);
    this.device.pausedChanged.remove(this.applyPause, this);
    this.ended.clear();
    super.onDisposing();
  }

  private get gain() {
    return this.effectiveVolume * this.device.masteringVoice.effectiveVolume;
  }

  private applyVolume() {
    this.playback?.setVolume(this.gain);
  }

  private applyPause(isPaused: boolean) {
    this.playback?.setPaused?.(isPaused);
  }
}
