import { Voice } from './Voice';

/** Mixes nothing itself: it hands its volume to its members. */
export class VolumeBasedSubmixVoice extends Voice {
  addVoice(voice: Voice) {
    this.volumeChanged.add(voice.setOutputVolume, voice);
    voice.setOutputVolume(this.volume);
  }

  removeVoice(voice: Voice) {
    this.removeDisposedVoice(voice);
    voice.setOutputVolume(1);
  }

  removeDisposedVoice(voice: Voice) {
    this.volumeChanged.remove(voice.setOutputVolume, voice);
  }
}
