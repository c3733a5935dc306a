import { service } from '#core/di/service';
import type { VideoDataSourceDescription } from './VideoDataSourceDescription';

export interface IVideoPlayerDataSourceProvider {
  /** What a player opens for the clip at this address. */
  createDataSource(url: string): VideoDataSourceDescription;
}
export const IVideoPlayerDataSourceProvider = service<IVideoPlayerDataSourceProvider>('IVideoPlayerDataSourceProvider');
