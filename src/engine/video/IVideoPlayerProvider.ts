import { service } from '#core/di/service';
import type { AbstractVideoPlayer } from './AbstractVideoPlayer';

export interface IVideoPlayerProvider {
  /** The player is a script of its own, which the first call fetches. */
  createPlayerAsync(): Promise<AbstractVideoPlayer>;
}
export const IVideoPlayerProvider = service<IVideoPlayerProvider>('IVideoPlayerProvider');
