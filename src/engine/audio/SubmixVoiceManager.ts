import { Disposable } from '../resources/Disposable';
import type { AudioDevice } from './AudioDevice';
import { VoiceCategory } from './VoiceCategory';
import type { VolumeBasedSubmixVoice } from './VolumeBasedSubmixVoice';

export class SubmixVoiceManager extends Disposable {
  private readonly voices = new Map<VoiceCategory, VolumeBasedSubmixVoice>();

  constructor(private readonly device: AudioDevice) {
    super();
    const { Music, Video, Effect, Voice } = VoiceCategory;
    for (const category of [Music, Video, Effect, Voice]) this.registerCategory(category);
  }

  getVoice(category: VoiceCategory) {
    return this.voices.get(category);
  }

  /** False when the category has its voice already. */
  registerCategory(category: VoiceCategory): boolean {
    if (this.voices.has(category)) return false;
    this.voices.set(category, this.device.createSubmixVoice());
    return true;
  }

  protected override onDisposing() {
    for (const voice of this.voices.values()) voice.dispose();
  }
}
