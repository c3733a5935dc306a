import { type ClassOf, service } from '#core/di/service';

/** Gives a scene, a texture or any other resource by its path. What is missing fails with a `ContentException`. */
export interface IResourceFactory {
  /** Works only for a folder that has been loaded. */
  load<T>(type: ClassOf<T>, path: string): T;
  loadAsync<T>(type: ClassOf<T>, path: string): Promise<T>;
}
export const IResourceFactory = service<IResourceFactory>('IResourceFactory');
