import { type ClassOf, service } from '#core/di/service';
import type { ResourceInfo } from '../resources/ResourceInfo';
import type { Stream } from './streams';

/**
 * Gives resources by class and name. What is missing gives one warning and `undefined`; an empty name gives
 * `undefined` alone. Whoever keeps a resource adds a reference to it.
 */
export interface IContentManager {
  /** Finds only what has been downloaded. */
  load<T>(type: ClassOf<T>, name: string | undefined): T | undefined;
  loadByNameAsync<T>(type: ClassOf<T>, name: string | undefined): Promise<T | undefined>;
  /** Serves a caller who says how the resource is to be made or kept. */
  contentLoad(info: ResourceInfo): unknown;
  contentLoadAsync(info: ResourceInfo): Promise<unknown>;
  openContentStream(name: string): Stream | undefined;
  openContentStreamAsync(name: string): Promise<Stream | undefined>;
  /** Lets go of all that was loaded; what others still hold lives on. */
  unLoad(): void;
  dispose(): void;
}
export const IContentManager = service<IContentManager>('IContentManager');
