import type { IPlatform } from '../platform/IPlatform';
import { Disposable } from '../resources/Disposable';
import type { AudioDevice } from './AudioDevice';
import { SubmixVoiceManager } from './SubmixVoiceManager';
import { VoiceManager } from './VoiceManager';

/** The mixer of one game. */
export class AudioSupport extends Disposable {
  readonly audioDevice: AudioDevice;
  readonly voiceManager: VoiceManager;
  readonly submixVoiceManager: SubmixVoiceManager;

  constructor({ audioDevice, options }: Pick<IPlatform, 'audioDevice' | 'options'>) {
    super();
    this.audioDevice = audioDevice;
    this.voiceManager = new VoiceManager(audioDevice, options.soundSources, options.cachedSoundSources);
    this.submixVoiceManager = new SubmixVoiceManager(audioDevice);
  }

  protected override onDisposing() {
    this.voiceManager.dispose();
    this.submixVoiceManager.dispose();
  }
}
