import { inject } from '#core/di/inject';
import type { AbstractButtonNode } from '#engine/nodes/AbstractButtonNode';
import { Game } from '#engine/scene/Game';
import { UserSettings } from '#framework/services/settings/UserSettings';
import { ButtonSound } from './ButtonSound';
import type { ISoundManager } from './ISoundManager';

/** The sound switch, and the click of buttons. */
export class SoundManager implements ISoundManager {
  private readonly settings = inject(UserSettings);
  private readonly audioDevice = inject(Game).audioDevice;
  private readonly click = new ButtonSound();

  constructor() {
    this.applySwitch();
  }

  get soundsEnabled() {
    return this.settings.soundsEnabled;
  }

  set soundsEnabled(isEnabled: boolean) {
    this.settings.soundsEnabled = isEnabled;
    this.applySwitch();
  }

  subscribe(button: AbstractButtonNode) {
    this.click.load();
    button.clicked.add(this.click.play, this.click);
  }

  unsubscribe(button: AbstractButtonNode) {
    button.clicked.remove(this.click.play, this.click);
  }

  dispose() {
    this.click.dispose();
  }

  /** At the mastering voice, through which every category plays: their own volumes stay as they are. */
  private applySwitch() {
    this.audioDevice.masteringVoice.volume = this.soundsEnabled ? 1 : 0;
  }
}
