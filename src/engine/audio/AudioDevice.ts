import { Signal } from '#core/signals/Signal';
import { Disposable } from '../resources/Disposable';
import type { AudioSupport } from './AudioSupport';
import { SoundPlayer } from './SoundPlayer';
import { SourceVoice } from './SourceVoice';
import { Voice } from './Voice';
import { VolumeBasedSubmixVoice } from './VolumeBasedSubmixVoice';

/** The sound output of the host. */
export class AudioDevice extends Disposable {
  /** All that can be heard goes through it, videos too. */
  readonly masteringVoice = new Voice();
  readonly pausedChanged = new Signal<[isPaused: boolean]>();
  private isPausedByGame = false;
  private isHidden = false;

  get isPaused() {
    return this.isPausedByGame || this.isHidden;
  }

  /** Whether a sound that is started now plays now. */
  get isAudible() {
    return !this.isPaused;
  }

  createSoundPlayer(support: AudioSupport) {
    return new SoundPlayer(support);
  }

  createSourceVoice() {
    return new SourceVoice(this);
  }

  createSubmixVoice() {
    return new VolumeBasedSubmixVoice();
  }

  pause() {
    this.changePause(() => (this.isPausedByGame = true));
  }

  resume() {
    this.changePause(() => (this.isPausedByGame = false));
  }

  protected setHidden(isHidden: boolean) {
    this.changePause(() => (this.isHidden = isHidden));
  }

  protected override onDisposing() {
    this.masteringVoice.dispose();
    this.pausedChanged.clear();
  }

  private changePause(change: () => void) {
    const wasPaused = this.isPaused;
    change();
    if (this.isPaused === wasPaused) return;
    this.masteringVoice.setOutputVolume(this.isPaused ? 0 : 1);
    this.pausedChanged.emit(this.isPaused);
  }
}
