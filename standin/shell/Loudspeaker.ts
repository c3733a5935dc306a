import type { SoundState } from './standInMedia';

/** Lets the page hear what the stand-in phone plays. */
export class Loudspeaker {
  private readonly playing = new Map<number, HTMLAudioElement>();

  play(id: number, bytes: ArrayBuffer, state: SoundState) {
    const sound = new Audio(URL.createObjectURL(new Blob([bytes])));
    sound.onended = () => this.forget(id, sound);
    this.playing.set(id, sound);
    this.change(id, state);
  }

  change(id: number, { volume, loop, isPaused, isStopped }: SoundState) {
    const sound = this.playing.get(id);
    if (!sound) return;
    Object.assign(sound, { volume: Math.min(volume, 1), loop });
    if (isPaused || isStopped) sound.pause();
    else sound.play().catch(() => {}); // a page that nobody has touched yet stays silent
    if (isStopped) this.forget(id, sound);
  }

  private forget(id: number, sound: HTMLAudioElement) {
    URL.revokeObjectURL(sound.src);
    this.playing.delete(id);
  }
}
