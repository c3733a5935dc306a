import { Signal } from '#core/signals/Signal';
import { Disposable } from '../resources/Disposable';

/** One stage of the mixer. Sound goes from a source voice through a submix voice to the mastering voice. */
export class Voice extends Disposable {
  /** Tells the effective volume. */
  readonly volumeChanged = new Signal<[volume: number]>();
  private ownVolume = 1;
  private outputVolume = 1;

  get volume() {
    return this.ownVolume;
  }

  set volume(volume: number) {
    this.ownVolume = volume > 0 && Number.isFinite(volume) ? volume : 0;
    this.volumeChanged.emit(this.effectiveVolume);
  }

  /** Its own volume, times that of what it plays into. */
  get effectiveVolume() {
    return this.ownVolume * this.outputVolume;
  }

  setOutputVolume(volume: number) {
    this.outputVolume = volume;
    this.volumeChanged.emit(this.effectiveVolume);
  }

  protected override onDisposing() {
    this.volumeChanged.clear();
  }
}
