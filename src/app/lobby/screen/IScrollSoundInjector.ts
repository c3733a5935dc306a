import { service } from '#core/di/service';

/** Plays the sound of moving pages. Each lobby screen gets a new one. */
export interface IScrollSoundInjector {
  /** In every frame in which they move. */
  onScroll(): void;
  dispose(): void;
}
// Unprovided: the lobby scrolls silently without it.
export const IScrollSoundInjector = service<IScrollSoundInjector>('IScrollSoundInjector');
