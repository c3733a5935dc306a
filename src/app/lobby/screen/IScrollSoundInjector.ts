import { service } from '#core/di/service';

/** Plays the sound of moving pages. Each lobby screen gets a new one. */
export interface IScrollSoundInjector {
  /** The lobby calls it in every frame in which the pages move. */
  onScroll(): void;
  dispose(): void;
}
// Unprovided: the lobby scrolls silently without it.
export const IScrollSoundInjector = service<IScrollSoundInjector>('IScrollSoundInjector');
