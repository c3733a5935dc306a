import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** Makes the scenes that a mini-game names, by paths such as "bonus/pick/board.object". */
export interface IResourceManager {
  /** The scene's folder must be loaded, as it is while another scene of it lives. */
  loadScene(path: string): ContainerNode;
  loadSceneAsync(path: string): Promise<ContainerNode>;
}
