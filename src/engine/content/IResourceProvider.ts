import { service } from '#core/di/service';
import type { Stream } from './streams';

/** Opens the files that no decoder is for. */
export interface IResourceProvider {
  /** Returns nothing for a file that holds no text. */
  readText(stream: Stream): string | undefined;
}
export const IResourceProvider = service<IResourceProvider>('IResourceProvider');
