import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '../nodes/ContainerNode';

/** Makes a new tree of nodes from "Folder/name.object". A missing scene fails with a `ContentException`. */
export interface ISceneFactory {
  /** Works only for a folder that has been loaded. */
  create(path: string, initialize?: boolean): ContainerNode;
  /** Downloads the folder first, where needed; the scene arrives with its pictures and fonts. */
  createAsync(path: string, initialize?: boolean, token?: CancellationToken): Promise<ContainerNode>;
}
export const ISceneFactory = service<ISceneFactory>('ISceneFactory');
