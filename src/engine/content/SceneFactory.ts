import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { ContainerNode } from '../nodes/ContainerNode';
import { ContentException } from './ContentException';
import type { ContentNode } from './folders/ContentNode';
import type { IContentNodeProvider } from './IContentNodeProvider';
import type { ISceneFactory } from './ISceneFactory';
import { splitPath } from './paths';

export class SceneFactory implements ISceneFactory {
  constructor(private readonly folders: IContentNodeProvider) {}

  create(path: string, initialize = true): ContainerNode {
    const { folder, file } = splitPath(path);
    const content = this.folders.get(folder);
    return this.handOut(path, content?.contentManager.load(ContainerNode, file), content, initialize);
  }

  async createAsync(path: string, initialize = true, token?: CancellationToken): Promise<ContainerNode> {
    const { folder, file } = splitPath(path);
    const content = await withCancellation(this.folders.getAsync(folder), token);
    const scene = await content.contentManager.loadByNameAsync(ContainerNode, file);
    if (token?.isCancellationRequested) scene?.dispose();
    token?.throwIfCancellationRequested();
    return this.handOut(path, scene, content, initialize);
  }

  private handOut(path: string, scene: ContainerNode | undefined, from: ContentNode | undefined, initialize: boolean) {
    if (!scene || !from) throw new ContentException(`Could not load scene '${path}'`);
    scene.addOwnership(from);
    try {
      if (initialize) scene.initialize();
      return scene;
    } catch (error) {
      scene.dispose();
      throw error;
    }
  }
}
