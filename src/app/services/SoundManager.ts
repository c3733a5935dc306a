import { inject } from '../../core/di/inject';
import type { AbstractButtonNode } from '../../engine/nodes/AbstractButtonNode';
import { UserSettings } from '../../framework/services/settings/UserSettings';
import type { ISoundManager } from './ISoundManager';

export class SoundManager implements ISoundManager {
  private readonly settings = inject(UserSettings);
  get soundsEnabled() {
    return this.settings.soundsEnabled;
  }
  set soundsEnabled(isEnabled: boolean) {
    this.settings.soundsEnabled = isEnabled;
  }
  subscribe(button: AbstractButtonNode) {
    button.clicked.add(this.playClick, this);
  }
  private playClick() {}
}
