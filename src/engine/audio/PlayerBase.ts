import { Signal } from '#core/signals/Signal';
import { Disposable } from '../resources/Disposable';

export abstract class PlayerBase extends Disposable {
  readonly volumeChanged = new Signal<[volume: number]>();
  readonly disposed = new Signal<[player: PlayerBase]>();
  private storedVolume = 1;

  get volume() {
    return this.storedVolume;
  }

  set volume(volume: number) {
    this.storedVolume = volume;
    this.setVolume(volume);
    this.volumeChanged.emit(volume);
  }

  /** Passes the volume on. */
  protected abstract setVolume(volume: number): void;

  protected override onDisposing() {
    this.disposed.emit(this);
    this.disposed.clear();
    this.volumeChanged.clear();
  }
}
